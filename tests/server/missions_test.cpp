// The missions of the kingdom and the legion on the built-in server: which deeds count for them, and what
// others in the lord's kingdom do.
#include <gmock/gmock.h>

#include "game/Base/times.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/siege.h"
#include "game/Network/packet/war.h"
#include "game/Network/packet/welfare.h"
#include "game/serverDB/DataTable.h"
#include "server/world/legion.h"
#include "server/world/lords.h"
#include "server/world/war.h"
#include "tests/deeds.h"
#include "tests/online.h"

using testing::ElementsAre;

namespace {

using Texts = std::set<std::string>;

std::string textOf(MissionId mission) { return std::string(table("task").getDataById(mission).text("Text")); }

/// The kingdom that a legion mission names; 0 for all other missions.
COUNTRY_TYPE kingdomOf(MissionId mission) {
    return table("task").getDataById(mission).id<COUNTRY_TYPE>("CondID2");
}

/// All kingdom missions of a type, as the client would receive them.
MissionTasks listed(Player& lord, E_WORLD_MISSION_TASK_TYPE type) {
    MissionTasks all;
    for (const engine::Json& part : worldMissions(lord, type).body)
        if (MissionTasks list; part.isList() && codec::read(part, list))
            all.insert(all.end(), list.begin(), list.end());
    return all;
}

/// A lord who is offline.
struct KingdomMissions : testing::Test {
    void create(int level, int country) {
        lord = std::make_unique<Player>(PlayerId(7), clock, dice);
        makeNewLord(*lord, "关云长", 1, ImageId(141), country);
        lord->main.level = level;
        joinLegion(*lord, 5);
        lord->pushChanges(); // unlocks what a lord of this level can use
    }
    std::vector<Count> counts(E_WORLD_MISSION_TASK_TYPE type) {
        std::vector<Count> counts;
        for (const MissionTaskRecord& one : listed(*lord, type)) counts.push_back(one.Count);
        return counts;
    }
    engine::Clock clock = firstMorning;
    engine::Dice dice{7};
    std::unique_ptr<Player> lord;
};

struct WarDeeds : Online {
    WarDeeds() {
        life.keep(missionChanged.listen([this](MissionKind, const MissionTaskRecord& mission) {
            advanced[mission.TaskID] = mission.Count;
        }));
    }
    Player& lord() { return server->lord("liubei1"); }
    TeamRecord& team() { return War::of(lord()).teams.front(); }

    void goToWar() {
        for (FogSlot& slot : War::of(lord()).fog) slot.MistyIndex = -1;
        enter();
        Packet_CountryWarLoadFinish.ask(life, {}, [](WarEntry) { reportWarMapLoaded(); });
        settle();
        progress();
    }
    void wait(int seconds) {
        for (; seconds > 0; --seconds) clock.set(clock.now() + 1), settle();
    }
    /// Sends the lord's team to a city, and waits until it arrives.
    void march(CityId city, PlayerState purpose = E_PlayerState_Move, Count blood = 100) {
        team().TeamBloodCur = blood;
        auto way = frontOf(lord()).PathFinding(team().TeamCity, city).way;
        Packet_CountryWarMove.askQuietly(life, {TeamId(0), purpose, way});
        settle();
        for (int i = 0; i < 600 && team().TeamState == E_PlayerState_Move; ++i) wait(1);
        ASSERT_EQ(team().TeamCity, city);
    }
    void watch(CityId city) {
        Packet_GetCountryWarInfo.ask(life, {WatchMode::City, city.value});
        settle();
    }
    void fight() {
        for (int i = 0; i < 600 && team().TeamState == E_PlayerState_Fight; ++i) wait(1);
    }
    /// The texts of the missions that have made progress since the last call.
    Texts progress() {
        Texts texts;
        for (auto [mission, count] : std::exchange(advanced, {})) texts.insert(textOf(mission));
        return texts;
    }
    /// A city of another kingdom that the team can attack.
    CityId enemyCity() {
        war::Front front = frontOf(lord());
        for (CityId city : front.frontier())
            if (war::isKingdom(front.cities.GetCityCountry(city)) &&
                front.meaningOfTap(city) == war::CityTap::Peace)
                return city;
        return {};
    }
    /// Refreshes the legion's missions until they include an open one with this text about this kingdom.
    MissionId offered(const std::string& text, COUNTRY_TYPE kingdom) {
        for (int tries = 0; tries < 100; ++tries, refreshCorpsMissions(lord()))
            for (const MissionTaskRecord& one : corpsMissions(lord()).CorpsMission) {
                if (textOf(one.TaskID) != text || kingdomOf(one.TaskID) != kingdom) continue;
                if (one.TaskState == NotFinished) return one.TaskID;
                allowCorpsMission(lord()); // it is not offered again before its reward is claimed
                claimTask(lord(), Mission_Corps, one.Index);
            }
        return {};
    }
    std::map<MissionId, Count> advanced; ///< the pushed counts
};

constexpr CityId hometown(103), nextTown(97); ///< two towns of Shu near its capital

} // namespace

TEST_F(WarDeeds, CountForTheMissionsThatNameThem) {
    goToWar();
    Packet_CorpsScienceDonate.ask(life, {1});
    settle();
    EXPECT_EQ(progress(), Texts{"全国共捐献军团贡献%d点"});
    countDeed(lord(), Deed::Donation, {}, 10'000); // completes the mission, or others would advance it
    lord().main.nCorps = {};
    settle();
    progress();

    march(hometown);
    EXPECT_EQ(progress(), Texts{"全国在试炼中共行军%d次"});
    changeCity(lord(), nextTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    march(nextTown);
    EXPECT_EQ(progress(), (Texts{"率队抵达任务城池%d次", "全国在试炼中共行军%d次"}));
    fight();
    EXPECT_EQ(progress(), (Texts{"在国战中参战%d场", "全国将士共征战%d场", "在国战中击败敌军%d支",
                                 "在试炼中连胜%d场", "在国战中俘虏敌将%d名", "守住我国城池%d座"}));

    CityId free = enemyCity();
    changeCity(lord(), free, COUNTRY_TYPE_QUN, COUNTRYWAR_CITY_PEACE);
    march(free);
    EXPECT_EQ(progress(), Texts{"全国在试炼中共行军%d次"});
    fight();
    EXPECT_EQ(
        progress(), (Texts{"全国将士共征战%d场", "全国在试炼中共击败守军%d支", "全国在试炼中共攻占城池%d座"}))
        << "the city belonged to no kingdom";
    march(enemyCity()), progress(), fight();
    EXPECT_TRUE(progress().contains("全国共攻占敌国城池%d座"));
}

TEST_F(WarDeeds, IncludeDuelsAndTheLordsOwnFights) {
    goToWar();
    changeCity(lord(), nextTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    march(nextTown);
    progress();
    Packet_WarSingleFight.ask(life, {nextTown});
    Packet_GetWarSingleFightData.ask(life, {TeamId(0)});
    settle();
    EXPECT_TRUE(progress().contains("在国战中参战%d场"));
    watch(nextTown);
    Packet_GetCountryWarFightData.ask(life, {WatchMode::City, nextTown});
    settle();
    EXPECT_TRUE(progress().contains("在国战中参战%d场"));
}

TEST_F(WarDeeds, IncludeNeitherLostFightsNorSiegesThatTheLordOnlyWatched) {
    goToWar();
    lord().main.nCorps = {};
    countDeed(lord(), Deed::Donation, {}, 10'000);
    countDeed(lord(), Deed::Victory, COUNTRY_TYPE_WEI, 3);
    changeCity(lord(), nextTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    march(nextTown, E_PlayerState_Move, 1);
    progress();
    fight();
    EXPECT_EQ(progress(), (Texts{"全国将士共征战%d场", "在国战中参战%d场", "在试炼中连胜%d场"}));
    EXPECT_EQ(listed(lord(), E_WORLD_TASK_TRIAL).at(3).Count, 0) << "the series has ended";

    changeCity(lord(), hometown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    findOrStartBattle(lord(), WatchMode::City, hometown.value)->others[0] = 1;
    watch(hometown);
    for (int i = 0; i < 600 && frontOf(lord()).burns(hometown); ++i) wait(1);
    EXPECT_TRUE(frontOf(lord()).owns(hometown));
    EXPECT_EQ(progress(), Texts());
}

TEST_F(WarDeeds, CountForLegionMissionsOnlyIfTheyConcernTheNamedKingdom) {
    lord().main.gold = 1'000'000;
    goToWar();
    CityId enemy = enemyCity();
    auto around = war::GetAroundLinkCity(enemy);
    std::erase_if(around, [&](CityId city) { return war::isCapital(city) || frontOf(lord()).owns(city); });
    CityId next = around.at(0);
    COUNTRY_TYPE foe = War::of(lord()).cities.GetCityCountry(enemy);
    changeCity(lord(), next, foe, COUNTRYWAR_CITY_BURN);
    changeCity(lord(), nextTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    const struct {
        const char* text;
        COUNTRY_TYPE kingdom;
        std::function<void()> act;
    } deeds[] = {{"驰援激战中的城池%d次", COUNTRY_TYPE_SHU, [&] { march(hometown), march(nextTown); }},
                 {"防守城池%d次", COUNTRY_TYPE_SHU, [&] { fight(); }},
                 {"观战敌城激战%d场", foe, [&] { watch(next), watch(next); }},
                 {"攻打敌城%d次", foe, [&] { march(enemy), wait(30); }},
                 {"突进敌城%d次", foe, [&] { march(next, E_PlayerState_Dart); }},
                 {"击败敌军%d支", foe, [&] { wait(24); }}};
    for (const auto& [text, kingdom, act] : deeds) {
        MissionId mission = offered(text, kingdom);
        progress();
        act();
        EXPECT_EQ(advanced[mission], 1) << text;
        for (auto [one, count] : advanced)
            EXPECT_TRUE(one == mission || textOf(one) != text) << "another kingdom's " << text;
    }
}

TEST_F(WarDeeds, ClaimingARewardCompletesNoOtherMission) {
    enter();
    countDeed(lord(), Deed::Arrival, COUNTRY_TYPE_SHU, 10);
    auto states = [&] {
        std::map<int, MissionState> states;
        for (const MissionTaskRecord& one : listed(lord(), E_WORLD_TASK_THREE_KINGDOMS))
            states[one.Index] = one.TaskState;
        return states;
    };
    auto expected = states();
    constexpr int arrival = 5;
    ASSERT_EQ(std::exchange(expected[arrival], HaveReceived), FinishedNotReceived);
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_CountryWar, arrival});
    settle();
    EXPECT_EQ(states(), expected);
}

TEST_F(WarDeeds, ARedDotAppearsWhenOthersHaveCompletedAMission) {
    clock.set(clock.now() + 3 * anHour);
    enter();
    EXPECT_FALSE(server_MissionPromptDB->GetTypeState(Mission_CountryWar));
    clock.set(clock.now() + 2 * anHour);
    settle();
    EXPECT_TRUE(server_MissionPromptDB->GetTypeState(Mission_CountryWar));
}

TEST_F(KingdomMissions, EveryOfferedMissionCanBeCompleted) {
    for (int country : {1, 2, 3})
        for (int level : {10, 40, 60, 99}) {
            create(level, country);
            for (int half = 0; half < 46; ++half) { // all sets of the three kingdoms
                clock.set(clock.now() + aDay / 2);
                completeMissions(*lord);
                MissionTasks all = corpsMissions(*lord).CorpsMission;
                EXPECT_GE(all.size(), 6u);
                for (const MissionTaskRecord& one : all)
                    EXPECT_TRUE(country != COUNTRY_TYPE_WU || textOf(one.TaskID) != "攻打敌城%d次")
                        << "fog separates this kingdom from the others";
                for (auto type : {E_WORLD_TASK_THREE_KINGDOMS, E_WORLD_TASK_LV_UP_WEI, E_WORLD_TASK_TRIAL})
                    for (const MissionTaskRecord& one : listed(*lord, type)) all.push_back(one);
                for (const MissionTaskRecord& one : all)
                    EXPECT_EQ(one.TaskState, FinishedNotReceived) << textOf(one.TaskID) << level;
            }
        }
}

TEST_F(KingdomMissions, TheLegionOffersNoMissionThatIsAlreadyListed) {
    create(60, COUNTRY_TYPE_SHU);
    corpsMissions(*lord);
    for (int refreshes = 0; refreshes < 3; ++refreshes) {
        countDeed(*lord, Deed::Victory, COUNTRY_TYPE_WEI, 10);
        countDeed(*lord, Deed::Scouting, COUNTRY_TYPE_WU, 10);
        refreshCorpsMissions(*lord);
        std::set<MissionId> different;
        const MissionTasks all = corpsMissions(*lord).CorpsMission;
        for (const MissionTaskRecord& one : all) different.insert(one.TaskID);
        EXPECT_EQ(different.size(), all.size());
    }
}

TEST_F(KingdomMissions, ARefreshAlwaysBringsOtherLegionMissions) {
    create(60, COUNTRY_TYPE_SHU);
    lord->main.gold = 1000;
    auto offered = [this] {
        std::set<MissionId> all;
        for (const MissionTaskRecord& one : corpsMissions(*lord).CorpsMission) all.insert(one.TaskID);
        return all;
    };
    for (int refreshes = 0; refreshes < 30; ++refreshes) {
        auto before = offered();
        refreshCorpsMissions(*lord);
        EXPECT_NE(offered(), before);
    }
}

TEST_F(KingdomMissions, AdvanceThroughOthersWhileTheLordIsOffline) {
    create(10, COUNTRY_TYPE_SHU);
    const Count noon = clock.now() + 3 * aDay + 3 * anHour; // from now on, the kingdom has to win 100 fights
    clock.set(noon + 366 * aDay);                           // for a moment, the clock was a year ahead
    counts(E_WORLD_TASK_THREE_KINGDOMS), counts(E_WORLD_TASK_LV_UP_SHU);
    const std::pair<Count, Count> moments[] = {{0, 0}, {45, 50}, {15, 50}, {54, 60}, {90, 100}, {200, 100}};
    for (auto [minutes, won] : moments) {
        clock.set(noon + minutes * aMinute);
        EXPECT_THAT(counts(E_WORLD_TASK_THREE_KINGDOMS), ElementsAre(won, 0, 0, 0, 0)) << minutes;
    }
    EXPECT_THAT(counts(E_WORLD_TASK_LV_UP_SHU), ElementsAre(17, 425, 1, 0));
    clock.set(noon + 3 * aDay);
    EXPECT_THAT(counts(E_WORLD_TASK_LV_UP_SHU), ElementsAre(20, 500, 2, 0)) << "yesterday's rewards wait";
}

TEST_F(KingdomMissions, SayWhetherTheWholeKingdomWorksOnThem) {
    create(60, COUNTRY_TYPE_SHU);
    clock.set(clock.now() + 2 * anHour);
    for (int half = 0; half < 46; ++half) { // all sets of the three kingdoms
        clock.set(clock.now() + aDay / 2);
        for (auto type : {E_WORLD_TASK_THREE_KINGDOMS, E_WORLD_TASK_LV_UP_SHU, E_WORLD_TASK_TRIAL})
            for (const MissionTaskRecord& one : listed(*lord, type))
                EXPECT_EQ(textOf(one.TaskID).starts_with("全国"), one.Count > 0) << textOf(one.TaskID);
    }
}

TEST_F(KingdomMissions, OfATrialDoNotAdvanceBeforeItBegins) {
    create(59, COUNTRY_TYPE_SHU);
    const Count saturday = clock.now() + 5 * aDay + 5 * anHour;
    clock.set(saturday);
    countDeed(*lord, Deed::March, COUNTRY_TYPE_SHU);
    for (auto [minutes, beaten] : {std::pair{29, -1}, {30, 0}, {57, 6}, {75, 10}, {90, -1}}) {
        clock.set(saturday + minutes * aMinute);
        auto now = counts(E_WORLD_TASK_TRIAL);
        EXPECT_EQ(now.empty() ? -1 : now[0], beaten) << minutes;
    }
    EXPECT_EQ(claimTask(*lord, Mission_ShiLian, 1).body[0], 0) << "it is over";
}

TEST_F(KingdomMissions, NameACityWhereTheLordCanFight) {
    create(10, COUNTRY_TYPE_SHU);
    clock.set(clock.now() + 7 * aDay + 3 * anHour); // from now on, a city has to be conquered
    auto target = [&] { return listed(*lord, E_WORLD_TASK_THREE_KINGDOMS).at(0); };
    CityId first = target().AttackID;
    for (FogSlot& slot : War::of(*lord).fog) slot.MistyIndex = -1;
    EXPECT_EQ(target().AttackID, first);
    for (int conquered = 0; conquered < 100; ++conquered) {
        CityId city = target().AttackID;
        EXPECT_TRUE(war::isKingdom(COUNTRY_TYPE(target().AttackType)));
        EXPECT_FALSE(frontOf(*lord).owns(city) || war::isCapital(city));
        EXPECT_FALSE(
            frontOf(*lord).PathFinding(war::GetMainCityByCountry(COUNTRY_TYPE_SHU), city).way.empty());
        changeCity(*lord, city, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE);
    }
    countDeed(*lord, Deed::Conquest, COUNTRY_TYPE_WEI, 10);
    CityId last = target().AttackID;
    changeCity(*lord, last, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE);
    EXPECT_EQ(target().AttackID, last) << "the mission is completed";
}
