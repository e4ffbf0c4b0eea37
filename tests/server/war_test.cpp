// The country war on the built-in server.
#include "game/Network/packet/war.h"

#include <gmock/gmock.h>

#include "engine/files.h"
#include "game/Base/times.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/prison.h"
#include "game/Network/packet/siege.h"
#include "game/Network/packet/spirit.h"
#include "game/serverDB/notice.h"
#include "server/world/army.h"
#include "server/world/legion.h"
#include "server/world/lords.h"
#include "server/world/war.h"
#include "tests/holdings.h"
#include "tests/online.h"

namespace {

struct WarOnline : Online {
    Holdings holdings;
    Player& lord() { return server->lord("liubei1"); }
    War& war() { return War::of(lord()); }
    /// Sends the same requests as the war map when it opens.
    void goToWar() {
        enter();
        auto built = warTeamsArrived.listen([] { g_IsUnlockCountryWar = true; });
        Packet_CountryWarLoadFinish.ask(life, {}, [](WarEntry entry) {
            EXPECT_EQ(entry, WarEntry::Open);
            reportWarMapLoaded();
        });
        settle();
        ASSERT_TRUE(g_IsUnlockCountryWar);
    }
    /// The lord's first team in the client's cache.
    const TeamRecord& team() { return *server_CountryWarTeamMesDB->find(TeamId(0)); }
    bool send(std::vector<CityId> way, PlayerState purpose = E_PlayerState_Move) {
        bool gone = false;
        Packet_CountryWarMove.askQuietly(life, {TeamId(0), purpose, way}, [&] { gone = true; });
        settle();
        return gone;
    }
    void wait(int seconds) {
        for (int i = 0; i < seconds; ++i) {
            clock.set(clock.now() + 1);
            settle();
        }
    }
    /// Leaves Shu only one town that its teams can reach before they lift any fog.
    void loseAllTownsExcept103() {
        for (CityId lost : {CityId(97), CityId(99), CityId(101), CityId(102)})
            changeCity(lord(), lost, COUNTRY_TYPE_WU, COUNTRYWAR_CITY_PEACE);
    }
    std::size_t prisoners() {
        Packet_CatchList.ask(life, {});
        settle();
        return server_CatchListDB->size();
    }
    /// The route from the team to the nearest city that the lord's kingdom does not own.
    std::vector<CityId> wayToEnemy() {
        std::map<CityId, CityId> from{{team().TeamCity, CityId()}};
        for (std::vector<CityId> list{team().TeamCity}; !list.empty(); list.erase(list.begin()))
            for (CityId next : war::GetAroundLinkCity(list[0])) {
                if (!from.emplace(next, list[0]).second) continue;
                if (war().cities.GetCityCountry(next) == COUNTRY_TYPE_SHU) {
                    list.push_back(next);
                    continue;
                }
                std::vector<CityId> way;
                for (CityId city = next; city != team().TeamCity; city = from[city])
                    way.insert(way.begin(), city);
                return way;
            }
        return {};
    }
};

} // namespace

TEST_F(WarOnline, ATeamMarchesAndTakesACity) {
    for (FogSlot& slot : war().fog) slot.MistyIndex = -1;
    goToWar();
    EXPECT_EQ(server_CountryWarAllMesDB->size(), 254u);
    EXPECT_EQ(server_CountryWarExpeditionMesDB->size(), 3u);
    EXPECT_EQ(team().TeamCity, CityId(100));
    EXPECT_FALSE(send({CityId(1)})); // enemy land is in the way
    auto way = wayToEnemy();
    ASSERT_FALSE(way.empty());
    std::string stops;
    auto listening = warTeamStopped.listen([&](TeamId, CityId city) { stops += std::to_string(city.value); });
    EXPECT_TRUE(send(way));
    Count time = 0;
    CityId from = team().TeamCity;
    for (CityId city : way) time += Count(std::ceil(war::roadTime(from, city))), from = city;
    wait(int(time));
    EXPECT_EQ(stops, std::to_string(way.back().value));
    EXPECT_EQ(team().TeamState, E_PlayerState_Fight);
    EXPECT_EQ(server_CountryWarAllMesDB->GetCityState(way.back()), COUNTRYWAR_CITY_BURN);

    Count exp = war().countries[1].Exp, cities = server_CountryPattern->CountryNum,
          loot = server_RewardDB->at(0).num;
    std::size_t caught = prisoners();
    bool there = false;
    Packet_GetCountryWarInfo.ask(life, {WatchMode::City, way.back().value}, [&](bool now) { there = now; });
    settle();
    EXPECT_TRUE(there);
    EXPECT_EQ(server_CityWarTeamNum->attackers.at(0).nCityNum, 1);
    Packet_GetWarList.ask(life, {WatchMode::City, WarSide::Defenders, 1});
    settle();
    EXPECT_EQ(server_getWarList->teams, server_CityWarTeamNum->defenders);
    for (int i = 0; i < 120 && !server_countrywarResultDB; ++i) wait(1);
    EXPECT_EQ(server_countrywarResultDB->win, 1);
    EXPECT_GE(server_getCountryWarInfo->rounds.size(), 3u);
    EXPECT_EQ(server_CountryWarAllMesDB->GetCityCountry(way.back()), COUNTRY_TYPE_SHU);
    EXPECT_EQ(server_NoticeCustomDB->name.find(war::GetCityNameByCityID(way.back())), std::string::npos)
        << "the lord has seen the result";
    EXPECT_EQ(server_CountryPattern->CountryNum, cities + 1);
    EXPECT_EQ(war().countries[1].Exp, exp + 50);
    EXPECT_EQ(team().TeamState, E_PlayerState_Free);
    EXPECT_LT(team().TeamBloodCur, 100);
    EXPECT_GT(prisoners(), caught);

    Count silver = lord().main.silver, waiting = server_RewardDB->at(0).num;
    EXPECT_EQ(waiting, loot + 10000);
    Packet_RewardGet.ask(life, {0});
    settle();
    EXPECT_EQ(server_mainDB->silver, silver + waiting);
    EXPECT_EQ(server_RewardDB->at(0).num, 0);
    Packet_RewardGet.ask(life, {0});
    settle();
    EXPECT_EQ(screens.said.back(), "1479");
    holdings.changes();
    lord().addItem(ItemId(232), 20);
    Healing healing{};
    Packet_CountryWarEatBlood.ask(life, {TeamId(0), ItemId(232), 10}, [&](Healing how) { healing = how; });
    settle();
    EXPECT_EQ(healing, Healing::Done);
    EXPECT_EQ(holdings.changes(), "金疮药+10"); // 10 of the 20 are left
    EXPECT_EQ(team().TeamBloodCur, 100);
}

TEST_F(WarOnline, ABloodWarCallsATeamThatHasGoneFurtherThanTheClientsMapShows) {
    constexpr CityId passed(97), last(98);
    goToWar();
    TeamRecord& team = war().teams[0];
    // On the client's map, the team is still on its way to 成都 (100) or to 郫县 (101).
    for (const std::vector<CityId>& late : {std::vector{CityId(101)}, {CityId(100), CityId(103), passed}}) {
        team.TeamCity = CityId(103);
        ASSERT_TRUE(send({passed, last}));
        for (int i = 0; i < 10 && team.TeamCity != passed; ++i) wait(1);
        EXPECT_TRUE(send(late, E_PlayerState_BloodWar));
        wait(30);
        EXPECT_EQ(team.TeamCity, late.back());
    }
}

TEST_F(WarOnline, ATeamFightsForACityThatFellBeforeItCame) {
    goToWar();
    CityId town(103);
    ASSERT_TRUE(send({town, CityId(97)}));
    changeCity(lord(), town, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    wait(int(std::ceil(war::roadTime(team().TeamCity, town))) + 2);
    EXPECT_EQ(std::pair(team().TeamCity, team().TeamState), std::pair(town, E_PlayerState_Fight));
    EXPECT_FALSE(send({CityId(100)})) << "a fighting team cannot be called away";
    war().battles.clear(); // older builds did not save them
    wait(100);
    EXPECT_EQ(server_CountryWarAllMesDB->GetCityCountry(town), COUNTRY_TYPE_SHU);
    EXPECT_EQ(server_NoticeCustomDB->name, "【魏国】的【广都屯田】已被【蜀国】攻陷！");
}

TEST_F(WarOnline, AnnouncementsNameTheOwnersOfCitiesAsTheRadarDoes) {
    goToWar();
    auto radar = engine::readContent("layouts/warmap/CountryWarRaderLayer.txt").value();
    for (int owner = COUNTRY_TYPE_WEI; owner <= COUNTRY_TYPE_HUANG; ++owner) {
        std::string name(nameOf(COUNTRY_TYPE(owner)));
        EXPECT_NE(radar.find("text=" + name + "\n"), std::string::npos) << name;
    }
    for (COUNTRY_TYPE owner : {COUNTRY_TYPE_QUN, COUNTRY_TYPE_SHU})
        changeCity(lord(), CityId(103), owner, COUNTRYWAR_CITY_PEACE);
    settle();
    EXPECT_EQ(server_NoticeCustomDB->name, "【群雄】的【广都屯田】已被【蜀国】攻陷！");
}

TEST_F(WarOnline, ATeamThatIsSentElsewherePassesAnEnemyCapitalWithoutAFight) {
    constexpr CityId capital(34), behind(37), beside(36), start(58);
    for (FogSlot& slot : war().fog) slot.MistyIndex = -1;
    goToWar();
    war().teams[0].TeamCity = start;
    ASSERT_TRUE(send({capital, behind}, E_PlayerState_BloodWar));
    ASSERT_TRUE(send({beside}));
    wait(int(war::roadTime(start, capital) + war::roadTime(capital, beside)) + 5);
    EXPECT_EQ(team().TeamCity, beside);
    EXPECT_FALSE(frontOf(lord()).burns(capital));
}

TEST_F(WarOnline, ALockOpensWhenTheLordsKingdomOwnsTheCitiesAroundIt) {
    constexpr CityId centre(145), locked(146); // `centre` is protected until Shu has taken `locked`
    goToWar();
    auto isShielded = [] { return server_CountryWarAllMesDB->GetCityCenterByState2(centre); };
    auto openMap = [&] { reportWarMapLoaded(), settle(); };
    CityId other = war::GetAroundLinkCity(centre).at(0);
    ASSERT_NE(other, locked);
    war().cities.find(other)->LockState = true;
    changeCity(lord(), locked, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE);
    settle();
    EXPECT_TRUE(isShielded()) << "another city still protects it";
    unlock(lord(), other);
    settle();
    EXPECT_FALSE(isShielded());

    war() = {};
    openMap();
    EXPECT_TRUE(isShielded());
    lord().main.nCountry = COUNTRY_TYPE_WEI;
    openMap();
    EXPECT_FALSE(isShielded()) << "the lord has changed kingdoms, so he cannot take the locked city";
    EXPECT_FALSE(server_CountryWarAllMesDB->GetCityLockByState2(locked));
}

TEST_F(WarOnline, TheLordsTeamHasHisCurrentLevelNameAndFigure) {
    goToWar();
    ++lord().main.level;
    wait(1);
    EXPECT_EQ(team().TeamLevel, lord().main.level);
    Packet_ChangeName.ask(life, {"云中客"});
    wait(1);
    EXPECT_EQ(team().TeamName, "云中客");
    lord().main.nModeID = GeneralId(6004); // as if he had changed his job
    wait(1);
    EXPECT_EQ(team().TeamRes, GeneralId(6004));
}

TEST_F(WarOnline, HiredTeamsStayAsLongAsTheirMercenaries) {
    goToWar();
    TeamId hired(1);
    EXPECT_FALSE(server_CountryWarTeamLifeDB->GetTeamLife(hired));
    clock.set(clock.now() + 10 * aDay);
    wait(1);
    EXPECT_TRUE(server_CountryWarTeamLifeDB->GetTeamLife(hired)) << "its contract has ended";
    war().teams.find(hired)->TeamState = E_PlayerState_Fight;
    Packet_GetWarTCList.ask(life, {E_PlayerState_Give_Way, {hired}});
    settle();
    EXPECT_TRUE(server_getWarTCDB && server_getWarTCDB->empty()) << "it cannot retreat";
    Packet_MercenaryFire.ask(life, {1});
    settle();
    EXPECT_FALSE(server_CountryWarTeamMesDB->find(hired));
}

TEST_F(WarOnline, TheLegionsBeastGivesTheBlessingsOfAllOthers) {
    goToWar();
    addBeastPrestige(lord(), SpiritBeast_Corps, 1000);
    Packet_AniBless.ask(life, {SpiritBeast_Corps, 1});
    settle();
    EXPECT_EQ(server_CountryAnimalBuffDB->counts[0], (std::array<Count, 5>{150, 15, 150, 15, 0}));
}

TEST_F(WarOnline, BlessingsSpareATeamInAsManyFightsAsTheyLast) {
    war().blessings[0] = {1000, 2, 1000, 2};
    goToWar();
    EXPECT_EQ(server_CountryAnimalBuffDB->of(TeamId(0), SpiritBeast_BaiHu), 2);
    changeCity(lord(), CityId(103), COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    stopTeam(lord(), war().teams[0], CityId(103));
    Battle& siege = *findOrStartBattle(lord(), WatchMode::City, 103);
    siege.others[0] = 6;
    siege.level = 1;
    wait(2);
    // The lord beats an enemy himself. The team's fight starts again, and must not count twice.
    Packet_GetCountryWarInfo.ask(life, {WatchMode::City, 103});
    Packet_GetCountryWarFightData.ask(life, {WatchMode::City, CityId(103)});
    settle();
    EXPECT_EQ(siege.others[0], 5);
    siege.level = lord().main.level;
    auto spared = [&] {
        Count blood = team().TeamBloodCur;
        for (int i = 0; i < 100 && team().TeamBloodCur == blood; ++i) wait(1);
        return blood - team().TeamBloodCur < 8;
    };
    for (bool blessed : {true, true, false}) EXPECT_EQ(spared(), blessed);
    EXPECT_EQ(server_CountryAnimalBuffDB->of(TeamId(0), SpiritBeast_QingLong), 0);
    EXPECT_EQ(server_CountryAnimalBuffDB->of(TeamId(0), SpiritBeast_BaiHu), 0);

    server_CountryAnimalBuffDB.edit().counts[0][0] = 7; // blessings can also run out during a reconnect
    reportWarMapLoaded();
    settle();
    EXPECT_EQ(server_CountryAnimalBuffDB->of(TeamId(0), SpiritBeast_QingLong), 0);

    war().blessings[0] = {3000}; // 青龙 gives strength, 白虎 the number of fights: here none
    EXPECT_FALSE(spared());
}

TEST_F(WarOnline, ADefeatedTeamIsImprisonedAndCanBeBoughtFree) {
    for (FogSlot& slot : war().fog) slot.MistyIndex = -1;
    goToWar();
    war().teams[0].TeamBloodCur = 5;
    auto way = wayToEnemy();
    EXPECT_TRUE(send(way));
    Count loot = server_RewardDB->at(0).num, exp = war().countries[1].Exp;
    for (int i = 0; i < 300 && team().CellTime < 0; ++i) wait(1);
    wait(1);
    EXPECT_EQ(team().TeamState, E_PlayerState_Cell);
    EXPECT_EQ(team().CellTime, 600);
    EXPECT_FALSE(send(way));
    war().teams[0].TeamBloodWCity = way.back(); // older builds left captured teams in their high order
    Count gold = lord().main.gold;
    bool free = false;
    Packet_CountryWarUnlockCell.ask(life, {TeamId(0)}, [&](TeamId, bool now) { free = now; });
    settle();
    EXPECT_TRUE(free);
    EXPECT_EQ(server_mainDB->gold, gold - 14);
    EXPECT_EQ(team().TeamCity, CityId(100));
    EXPECT_EQ(team().TeamState, E_PlayerState_Free);
    EXPECT_EQ(server_RewardDB->at(0).num, loot + 5000) << "half of the reward for a victory";
    EXPECT_EQ(war().countries[1].Exp, exp);
    wait(30);
    EXPECT_EQ(team().TeamBloodCur, 60);
    clock.set(clock.now() + 3600); // the lord is away for an hour
    wait(1);
    EXPECT_EQ(team().TeamBloodCur, 100);
    EXPECT_TRUE(send(way));
}

TEST_F(WarOnline, TheFogLiftsWhenItsDefendersAreBeaten) {
    goToWar();
    constexpr FogId region(6);
    War::of(lord()).fog[region.value].MonsterBlood = 50; // as after an earlier attack
    MistyCity city;
    auto look = [&] {
        Packet_CountryMistyCityInfo.ask(life, {region}, [&](MistyCity one) { city = one; });
        settle();
        return city.state;
    };
    EXPECT_EQ(look(), MistyCityState::Lock);
    EXPECT_EQ(city.name, "迷雾鬼卒");
    war().teams[0].TeamCity = CityId(34); // as if it was passing the capital of Wei
    MistyWarResult result{};
    Packet_CountryWarBeginMistyWar.ask(
        life, {region, {TeamId(0)}}, [&](MistyWarResult one) { result = one; });
    settle();
    EXPECT_EQ(result, MistyWarResult::Success);
    EXPECT_EQ(team().TeamState, E_PlayerState_Misty);
    EXPECT_EQ(look(), MistyCityState::Fight);
    wait(1);
    const WatchFighter& enemy = findOrStartBattle(lord(), WatchMode::Fog, region.value)->round.fightDB[1];
    EXPECT_EQ(std::tuple(enemy.nImageID, enemy.nLv, enemy.strName, enemy.nCurHP + enemy.nHPConsume),
              std::tuple(city.general, city.level, city.name, city.curHP));
    Count blood = 100;
    auto listening = warFogChanged.listen([&](FogId, const FogSlot& slot) { blood = slot.MonsterBlood; });
    for (int i = 0; i < 100 && blood; ++i) wait(1);
    wait(1);
    EXPECT_EQ(std::pair(team().TeamCity, team().TeamState), std::pair(CityId(100), E_PlayerState_Free));
    holdings.changes();
    EXPECT_EQ(look(), MistyCityState::WaitUnlock);
    EXPECT_EQ(holdings.changes(), "银币+10000");
    EXPECT_EQ(look(), MistyCityState::Unlock);
}

TEST_F(WarOnline, AHighOrderRunsForHalfAnHour) {
    goToWar();
    std::vector<CityId> ordered;
    auto listening = highOrderGiven.listen([&](TeamId, CityId city) { ordered.push_back(city); });
    bool done = false;
    auto order = [&](CityId city) {
        done = false;
        Packet_CountryWarStopHighOrder.askQuietly(life, {city, {TeamId(0)}}, [&](bool now) { done = now; });
        settle();
        return done;
    };
    const CityId town(103), capitalOfWei(34);
    for (CityId quiet : {town, capitalOfWei}) EXPECT_FALSE(order(quiet)) << "nobody can fight there";
    changeCity(lord(), town, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    EXPECT_TRUE(order(town));
    EXPECT_EQ(ordered, std::vector{town});
    EXPECT_EQ(war().teams[0].TeamBloodWCity, town);
    EXPECT_FALSE(order(town));
    EXPECT_TRUE(order({}));
    server_BloorOrDefenseResultDB.reset();
    EXPECT_TRUE(order(town));
    clock.set(clock.now() + 1800);
    settle();
    EXPECT_TRUE(server_BloorOrDefenseResultDB);
    EXPECT_EQ(team().TeamState, E_PlayerState_Free);
    EXPECT_EQ(war().teams[0].TeamBloodWCity, CityId(-1));
}

TEST_F(WarOnline, AHighOrderEndsWhenItsLastTeamIsDismissedOrCaptured) {
    goToWar();
    for (FogSlot& slot : war().fog) slot.MistyIndex = -1;
    auto order = [&](CityId city, TeamId one) {
        server_BloorOrDefenseResultDB.reset();
        Packet_CountryWarStopHighOrder.askQuietly(life, {city, {one}}, [](bool) {});
        settle();
    };
    auto way = wayToEnemy();
    order(way.back(), TeamId(1));
    Packet_MercenaryFire.ask(life, {1});
    settle();
    EXPECT_TRUE(server_BloorOrDefenseResultDB);

    war().teams[0].TeamBloodCur = 5;
    order(way.back(), TeamId(0));
    EXPECT_TRUE(send(way, E_PlayerState_BloodWar));
    EXPECT_FALSE(send(way, E_PlayerState_Dart)) << "it cannot be called away";
    for (int i = 0; i < 300 && team().CellTime < 0; ++i) wait(1);
    ASSERT_TRUE(server_BloorOrDefenseResultDB);
    EXPECT_FALSE(server_BloorOrDefenseResultDB->BaseReward.empty()) << "its last battle is included";
}

TEST_F(WarOnline, TheResultOfAHighOrderIncludesTheBattleThatIsStillRunning) {
    goToWar();
    CityId town(103);
    changeCity(lord(), town, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    stopTeam(lord(), war().teams[0], town);
    auto order = [&](CityId city) {
        Packet_CountryWarStopHighOrder.askQuietly(life, {city, {TeamId(0)}}, [](bool) {});
        settle();
    };
    order(town);
    wait(13); // one round
    EXPECT_EQ(team().TeamState, E_PlayerState_Fight);
    order({});
    ASSERT_TRUE(server_BloorOrDefenseResultDB);
    EXPECT_GT(server_BloorOrDefenseResultDB->Hurt, 0);
    EXPECT_EQ(server_BloorOrDefenseResultDB->MaxLS, 1);
}

TEST_F(WarOnline, ABurningCityCanBeWatchedAndTeamsCanDuelAndCloneThere) {
    foundLegion(lord(), "桃园义军", ImageId(203));
    for (FogSlot& slot : war().fog) slot.MistyIndex = -1;
    goToWar();
    auto way = wayToEnemy();
    send(way);
    for (int i = 0; i < 300 && team().TeamState != E_PlayerState_Fight; ++i) wait(1);
    CityId city = way.back();
    Packet_GetCityFightCountryInfo.ask(life, {city});
    Packet_GetWarTCList.ask(life, {E_PlayerState_Dart, {TeamId(0), TeamId(1)}});
    settle();
    EXPECT_EQ(server_getCityFightCountryInfo->of(WarSide::Attackers).at(0).nCityState, COUNTRY_TYPE_SHU);
    EXPECT_EQ(server_getWarTCDB->size(), 1u);

    ServerBattle watched;
    Packet_GetCountryWarInfo.ask(life, {WatchMode::City, city.value});
    Packet_GetCountryWarFightData.ask(
        life, {WatchMode::City, city}, [&](ServerBattle one) { watched = one; });
    settle();
    EXPECT_TRUE(watched.scene >= SceneId(2001) && watched.scene <= SceneId(2003)) << watched.scene.value;

    holdings.changes();
    lord().addItem(ItemId(233), 3);
    auto attackers = [] { return server_CityWarTeamNum->attackers.at(0).nCityNum; };
    Count before = attackers();
    bool cloned = false;
    Packet_Avatar.ask(life, {TeamId(0), 3, city}, [&](bool done) { cloned = done; });
    settle();
    EXPECT_TRUE(cloned);
    EXPECT_EQ(attackers(), before + 3);
    EXPECT_EQ(holdings.changes(), "") << "each clone uses up an item";
    Packet_GetCountryWarInfo.ask(life, {WatchMode::City, city.value});
    settle();
    EXPECT_EQ(server_getCountryWarInfo->rounds.back().fightDB[0].nNum, before + 3);
    Player restarted(lord().id, lord().clock, lord().dice);
    ASSERT_TRUE(restarted.load(lord().save()));
    EXPECT_EQ(findOrStartBattle(restarted, WatchMode::City, city.value)->clones.size(), 3u);

    auto siege = [&] { return findOrStartBattle(lord(), WatchMode::City, city.value); };
    ServerBattle battle;
    siege()->others[1] = 30;
    for (int level = 1; team().TeamState == E_PlayerState_Fight; level = 100) { // until the lord loses
        siege()->level = level;
        std::optional<TeamId> fighter;
        Count others = siege()->others[0];
        Packet_WarSingleFight.ask(life, {city}, [&](std::optional<TeamId> one) { fighter = one; });
        settle();
        ASSERT_TRUE(fighter);
        EXPECT_EQ(team().TeamState, E_PlayerState_Solo);
        EXPECT_EQ(siege()->others[0], others + 1) << "a simulated fighter replaces the team";
        wait(2); // the siege goes on meanwhile; if it ended, so would the duel
        Count defenders = siege()->others[1], blood = team().TeamBloodCur;
        others = siege()->others[0];
        server_RewardDB.reset();
        Packet_GetWarSingleFightData.ask(life, {*fighter}, [&](ServerBattle one) { battle = one; });
        settle();
        EXPECT_EQ(battle.scene, SceneId(3001));
        EXPECT_TRUE(battle.team[0].ItemID && battle.enemies[0].ItemID);
        EXPECT_LT(power(battle.enemies), power(battle.team));
        EXPECT_TRUE(battle.won() || level > 1);
        EXPECT_EQ(server_SingleResultDB->win, battle.won());
        EXPECT_EQ(server_SingleResultDB->Lost, battle.won() ? blood - team().TeamBloodCur : blood);
        EXPECT_EQ(siege()->others[1], defenders - battle.won());
        EXPECT_EQ(siege()->others[0], others - 1);
        EXPECT_TRUE(server_RewardDB);
        EXPECT_EQ(team().TeamState, battle.won() ? E_PlayerState_Fight : E_PlayerState_Cell);
    }
    TeamRecord& hired = *war().teams.find(TeamId(1));
    hired.TeamState = E_PlayerState_Solo, hired.TeamCity = city;
    Packet_GetWarSingleFightData.ask(life, {hired.TeamIndex}, [&](ServerBattle one) { battle = one; });
    settle();
    EXPECT_EQ(power(battle.team), mercenary(lord(), 1)->power) << "a hired team fights with its own generals";
    int refused = 0;
    Packet_GetCityFightCountryInfo.ask(life, {CityId(100)}, {}, [&](int) { ++refused; });
    settle();
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(screens.said.back(), "当前激战已结束，不能观战");
    EXPECT_FALSE(screens.overlay);
}

TEST_F(WarOnline, ClonesConquerACityForTheirLordWithoutTheirTeamAndUnwatched) {
    goToWar();
    CityId city(1);
    changeCity(lord(), city, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_BURN);
    Battle& siege = *findOrStartBattle(lord(), WatchMode::City, city.value);
    ASSERT_EQ(siege.country[0], COUNTRY_TYPE_WU) << "the clones support another kingdom's attack";
    siege.clones.assign(30, team());
    siege.others[0] += 30;
    Packet_GetCityFightCountryInfo.ask(life, {city});
    settle();
    EXPECT_EQ(server_getCityFightCountryInfo->of(WarSide::Attackers).back().nCityState, COUNTRY_TYPE_SHU);
    war().rewards.clear();
    for (int i = 0; i < 600 && frontOf(lord()).burns(city); ++i) wait(1);
    EXPECT_TRUE(frontOf(lord()).owns(city));
    EXPECT_FALSE(war().rewards.empty());
}

TEST_F(WarOnline, TheLordCanWinASiegeByHisOwnVictories) {
    goToWar();
    CityId town(103);
    changeCity(lord(), town, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    findOrStartBattle(lord(), WatchMode::City, town.value)->level = 1;
    Packet_GetCountryWarInfo.ask(life, {WatchMode::City, town.value});
    settle();
    for (Count enemies = 5; enemies > 0;) {
        Packet_GetCountryWarFightData.ask(life, {WatchMode::City, town});
        Packet_GetWarList.ask(life, {WatchMode::City, WarSide::Attackers, 1});
        settle();
        EXPECT_EQ(server_CityWarTeamNum->attackers.at(0).nCityNum, --enemies);
        EXPECT_EQ(server_getWarList->teams, enemies);
    }
    Packet_GetCountryWarFightData.ask(life, {WatchMode::City, town});
    settle();
    EXPECT_EQ(server_CityWarTeamNum->attackers.at(0).nCityNum, 0) << "nobody is left to fight";
    wait(1);
    ASSERT_TRUE(server_countrywarResultDB);
    EXPECT_EQ(server_countrywarResultDB->win, 1);
    EXPECT_EQ(server_countrywarResultDB->MaxLS, 5);
    EXPECT_EQ(server_countrywarResultDB->BaseReward.size(), 2u);
    EXPECT_EQ(server_CountryWarAllMesDB->GetCityState(town), COUNTRYWAR_CITY_PEACE);
}

TEST_F(WarOnline, TheLordWinsMostOfHisOwnBattles) {
    goToWar();
    CityId town(103);
    changeCity(lord(), town, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    Count& enemies = findOrStartBattle(lord(), WatchMode::City, town.value)->others[0] = 30;
    Packet_GetCountryWarInfo.ask(life, {WatchMode::City, town.value});
    for (int battle = 0; battle < 20; ++battle) {
        Packet_GetCountryWarFightData.ask(life, {WatchMode::City, town});
        settle();
    }
    EXPECT_LT(enemies, 20);
}

TEST_F(WarOnline, TheLordsVictoriesLiftTheFogToo) {
    goToWar();
    Packet_CountryWarBeginMistyWar.ask(life, {FogId(0), {TeamId(0)}});
    Packet_GetCountryWarInfo.ask(life, {WatchMode::Fog, 0});
    settle();
    findOrStartBattle(lord(), WatchMode::Fog, 0)->level = 1;
    for (Count left = war().fog[0].MonsterNums; left > 0;) {
        Packet_GetCountryWarFightData.ask(life, {WatchMode::Fog, CityId()});
        settle();
        ASSERT_EQ(war().fog[0].MonsterNums, --left);
    }
    wait(1);
    EXPECT_EQ(team().TeamState, E_PlayerState_Free);
}

TEST_F(WarOnline, AnArmyInTheFogFarAboveTheLordsLevelTakesTwoAttempts) {
    goToWar();
    constexpr FogId region(34); // of level 90
    const Count all = war().fog[region.value].MonsterNums;
    auto leftAfterAttack = [&] {
        TeamRecord& team = war().teams[0];
        team.TeamState = E_PlayerState_Free, team.TeamBloodCur = 100, team.CellTime = -1;
        Packet_CountryWarBeginMistyWar.ask(life, {region, {TeamId(0)}});
        settle();
        for (int i = 0; i < 100 && team.TeamState == E_PlayerState_Misty; ++i) wait(1);
        return std::exchange(war().fog[region.value].MonsterNums, all);
    };
    lord().main.level = 90;
    EXPECT_EQ(leftAfterAttack(), 0);
    lord().main.level = 10; // at which the war opens
    for (int attempt = 0; attempt < 10; ++attempt)
        EXPECT_THAT(leftAfterAttack(), testing::AllOf(testing::Ge(1), testing::Le(all / 2))) << attempt;
}

TEST_F(WarOnline, TeamsOfBetterMercenariesLoseLess) {
    goToWar();
    changeCity(lord(), CityId(103), COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    TeamRecord& hired = *war().teams.find(TeamId(1));
    std::vector<Count> left;
    for (int quality : {1, 6}) {
        const_cast<MercenaryRecord*>(mercenary(lord(), 1))->nColorID = quality;
        hired.TeamBloodCur = 100;
        war().battles.clear();
        stopTeam(lord(), hired, CityId(103));
        wait(40); // three fights
        left.push_back(hired.TeamBloodCur);
    }
    EXPECT_LT(left[0], left[1]);
}

TEST_F(WarOnline, ADuelEndsWithItsSiege) {
    goToWar();
    CityId town(103);
    changeCity(lord(), town, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    findOrStartBattle(lord(), WatchMode::City, town.value)->others[0] = 1;
    stopTeam(lord(), war().teams[0], town);
    Packet_WarSingleFight.ask(life, {town});
    settle();
    ASSERT_EQ(team().TeamState, E_PlayerState_Solo);
    findOrStartBattle(lord(), WatchMode::City, town.value)->others[0] = 0;
    wait(1);
    EXPECT_EQ(team().TeamState, E_PlayerState_Free);
}

TEST_F(WarOnline, SettingTheClockBackFreesMarchingAndImprisonedTeams) {
    goToWar();
    auto putBack = [&] {
        clock.set(clock.now() - 400 * aDay);
        wait(2);
    };
    ASSERT_TRUE(send({CityId(103)}));
    putBack();
    EXPECT_EQ(team().TeamCity, CityId(103));
    EXPECT_EQ(team().TeamState, E_PlayerState_Free);
    war().teams[0].TeamState = E_PlayerState_Cell;
    war().teams[0].CellTime = clock.now() + captivity;
    pushTeam(lord(), war().teams[0]);
    wait(1);
    EXPECT_EQ(team().TeamState, E_PlayerState_Cell);
    putBack();
    EXPECT_EQ(team().TeamState, E_PlayerState_Free);
}

TEST_F(WarOnline, EveryKingdomAlwaysHasABurningCityToChargeFrom) {
    for (COUNTRY_TYPE country : war::kingdoms) {
        Player fresh(PlayerId(7), clock, dice);
        makeNewLord(fresh, "关云长", 1, ImageId(141), country);
        lightDailyFires(fresh);
        auto fires = [&] {
            return std::ranges::count(War::of(fresh).cities, COUNTRYWAR_CITY_BURN, &WarCity::State);
        };
        auto lit = fires();
        auto burning = std::ranges::find_if(
            war::cities(), [&](const war::CityRoadNode& city) { return frontOf(fresh).burns(city.CurNode); });
        TeamRecord onItsWay;
        onItsWay.TeamTarCity = burning->CurNode;
        War::of(fresh).teams.put(onItsWay);
        for (int minute = 0; minute < 120; ++minute) { // cities start and stop burning
            war::Front front = frontOf(fresh);
            EXPECT_TRUE(std::ranges::any_of(
                war::cities(),
                [&](const war::CityRoadNode& city) {
                    return front.owns(city.CurNode) && front.burns(city.CurNode) &&
                           !front.PathFinding(war::GetMainCityByCountry(country), city.CurNode).way.empty() &&
                           !front.targetsFrom(city.CurNode, war::E_CityEventState_Dart).empty();
                }))
                << country << " after " << minute << " minutes";
            EXPECT_TRUE(front.burns(onItsWay.TeamTarCity)) << "the lord's team would come too late";
            for (int second = 0; second < 60; ++second) clock.set(clock.now() + 1), moveFiresAndArmies(fresh);
        }
        EXPECT_GT(2 * fires(), lit) << "new fires replace those that end";
    }
}

TEST_F(WarOnline, TheLordIsRewardedForASiegeThatEndsAfterHeHasLeft) {
    constexpr Count fireLasts = 240;
    CityId town(103);
    changeCity(lord(), town, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    findOrStartBattle(lord(), WatchMode::City, town.value)->result.Hurt = 100; // by clones that have fallen
    war().rewards.clear();
    clock.set(clock.now() / fireLasts * fireLasts + fireLasts - 1);
    for (int fires = 0; fires < 300 && frontOf(lord()).burns(town); ++fires) {
        clock.set(clock.now() + fireLasts);
        moveFiresAndArmies(lord());
    }
    EXPECT_FALSE(war().rewards.empty());
}

TEST_F(WarOnline, FiresLeaveAKingdomTheLastTownThatItsTeamsCanReach) {
    constexpr Count fireLasts = 240;
    loseAllTownsExcept103();
    lightDailyFires(lord());
    clock.set(clock.now() / fireLasts * fireLasts + fireLasts - 1);
    for (int fires = 0; fires < 300; ++fires) {
        clock.set(clock.now() + fireLasts);
        moveFiresAndArmies(lord());
        ASSERT_TRUE(frontOf(lord()).owns(CityId(103)) || frontOf(lord()).owns(CityId(101))) << fires;
    }
}

TEST_F(WarOnline, TheLastTownHoldsOutIfTheLordOnlyWatchesItsSiege) {
    goToWar();
    loseAllTownsExcept103();
    changeCity(lord(), CityId(103), COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    Packet_GetCountryWarInfo.ask(life, {WatchMode::City, 103});
    for (int i = 0; i < 300 && !server_countrywarResultDB; ++i) wait(1);
    EXPECT_EQ(server_countrywarResultDB->win, 1);
    EXPECT_TRUE(frontOf(lord()).owns(CityId(103)));
}

TEST_F(WarOnline, CitiesFallAndArmiesMoveExceptWhereTheLordIsInvolved) {
    lightDailyFires(lord());
    std::vector<CityId> burning;
    for (const war::CityRoadNode& city : war::cities())
        if (frontOf(lord()).burns(city.CurNode)) burning.push_back(city.CurNode);
    ASSERT_GE(burning.size(), 3u);
    war().order.city = burning[2];
    war().watched = {WatchMode::City, burning[1].value};
    const War before = war();
    for (int second = 0; second < 6 * anHour; ++second) {
        clock.set(clock.now() + 1);
        moveFiresAndArmies(lord());
        ASSERT_TRUE(frontOf(lord()).burns(burning[2])) << "the target of his high order";
        ASSERT_TRUE(frontOf(lord()).burns(burning[1])) << "the city that he watches";
    }
    EXPECT_FALSE(std::ranges::equal(war().cities, before.cities, {}, &WarCity::Country, &WarCity::Country));
    EXPECT_FALSE(std::ranges::equal(
        war().armies, before.armies, {}, &ExpeditionEvent::CityID, &ExpeditionEvent::CityID));
}

TEST_F(WarOnline, NewArmiesSetOutFromTheirOwnCapitals) {
    int arrived = 0;
    for (int second = 0; second < anHour; ++second) {
        const auto before = war().armies;
        clock.set(clock.now() + 1);
        moveFiresAndArmies(lord());
        for (const ExpeditionEvent& army : war().armies) {
            if (before.find(army.Grid)) continue;
            ++arrived;
            auto kingdom = table("expendition").getDataById(army.Index).id<COUNTRY_TYPE>("CountryID");
            EXPECT_TRUE(war::linked(war::GetMainCityByCountry(kingdom), army.CityID)) << army.Index;
        }
    }
    EXPECT_GE(arrived, 3);
}

TEST_F(WarOnline, ArmiesSurviveUpdatesThatRemoveTheirRowOrCity) {
    constexpr int removedRow = 99999;
    const int row = war().armies[0].Index;
    const CityId removedCity(9999);
    war().armies = {
        {Grid(1), removedRow, CityId(103)}, {Grid(2), removedRow, removedCity}, {Grid(3), row, removedCity}};
    for (int second = 0; second < anHour; ++second) {
        clock.set(clock.now() + 1);
        moveFiresAndArmies(lord());
    }
    EXPECT_TRUE(war().armies.find(Grid(1)));
    EXPECT_TRUE(war::findCity(war().armies[2].CityID)) << "a new army has replaced it";
}

TEST_F(WarOnline, TheLordsKingdomAttacksBurningCitiesAtItsBorderAndDefendsItsOwn) {
    for (CityId foreign : frontOf(lord()).frontier()) {
        changeCity(lord(), foreign, war().cities.GetCityCountry(foreign), COUNTRYWAR_CITY_BURN);
        EXPECT_EQ(findOrStartBattle(lord(), WatchMode::City, foreign.value)->country[0], COUNTRY_TYPE_SHU);
    }
    CityId own(103);
    changeCity(lord(), own, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    EXPECT_EQ(findOrStartBattle(lord(), WatchMode::City, own.value)->country[1], COUNTRY_TYPE_SHU);
    EXPECT_NE(findOrStartBattle(lord(), WatchMode::City, own.value)->country[0], COUNTRY_TYPE_SHU);
}

TEST_F(WarOnline, TheKingdomsSituationAndPowerFollowTheirCities) {
    goToWar();
    auto divide = [&](Count wei, Count shu) {
        for (WarCity& city : war().cities)
            city.Country = wei-- > 0 ? COUNTRY_TYPE_WEI : shu-- > 0 ? COUNTRY_TYPE_SHU : COUNTRY_TYPE_WU;
        return patternOf(lord()).SanGuoState;
    };
    const std::tuple<Count, Count, int> cases[] = {
        {85, 85, 1}, {95, 70, 1},  {20, 110, 2}, {110, 30, 3}, {120, 110, 4}, {170, 40, 5},
        {254, 0, 5}, {40, 160, 6}, {85, 85, 1},  {75, 75, 1},  {50, 40, 7},   {75, 75, 7}};
    for (auto [wei, shu, situation] : cases) EXPECT_EQ(divide(wei, shu), situation) << wei << " " << shu;
    divide(50, 40);
    auto powers = powersOf(lord());
    divide(50, 41);
    EXPECT_GT(powersOf(lord())[1], powers[1]);
    EXPECT_LT(powersOf(lord())[2], powers[2]);
}

TEST_F(WarOnline, OtherKingdomsRiseDayByDay) {
    war().countries = {{{COUNTRY_TYPE_WEI, 2, 1980}, {COUNTRY_TYPE_SHU, 3, 2770}, {COUNTRY_TYPE_WU, 10, 0}}};
    goToWar();
    auto guards = [&] {
        war().battles.clear();
        changeCity(lord(), CityId(58), COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_BURN);
        return findOrStartBattle(lord(), WatchMode::City, 58)->others[1];
    };
    Count before = guards();
    for (int day = 0; day < 30; ++day) {
        clock.set(clock.now() + aDay);
        wait(1);
    }
    EXPECT_EQ(guards(), before + 1);
    EXPECT_EQ(war().countries[0].Level, 6);
    EXPECT_EQ(war().countries[1].Level, 3) << "the lord's legion raises the level of his kingdom";
    EXPECT_EQ(war().countries[2].Level, 10);
    lord().main.nCountry = COUNTRY_TYPE_WEI;
    clock.set(clock.now() + aDay);
    wait(1);
    EXPECT_EQ(war().countries[1].Level, 4);
}

TEST_F(WarOnline, AKingdomCanLevelUpWithEnoughExperience) {
    war().countries[1] = {COUNTRY_TYPE_SHU, 3, 2900};
    goToWar();
    auto ask = [&](auto& message) { return message.ask(life, {COUNTRY_TYPE_SHU}), settle(); };
    ask(Packet_GetCountryLevelUpData);
    EXPECT_EQ(server_countryLevelUpDB->Level, 3);
    EXPECT_EQ(server_countryLevelUpDB->NormalArmyName, "蜀国守军");
    EXPECT_EQ(server_countryLevelUpDB->Enemy_1.Country, COUNTRY_TYPE_WU);
    EXPECT_EQ(server_countryLevelUpDB->Enemy_2.Country, COUNTRY_TYPE_WEI);
    ask(Packet_CountryLevelUpOrder);
    EXPECT_EQ(server_CountryPattern->CountryLevel, 4);
    ask(Packet_CountryLevelUpOrder);
    EXPECT_EQ(screens.said.back(), "国家升级失败");
    ask(Packet_GetCountryLevelUpData);
    EXPECT_EQ(server_countryLevelUpDB->Exp, 100);
}
