// A lord and his legion on the built-in server. The caches must be up to date when a reply arrives.
#include "server/world/legion.h"

#include <set>

#include "game/Base/times.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsWelfare/welfare.h"
#include "game/Network/packet/chat.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/prison.h"
#include "game/Network/packet/rank.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/shop.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/welfare.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/mission.h"
#include "game/serverDB/war.h"
#include "server/world/lords.h"
#include "server/world/war.h"
#include "tests/deeds.h"
#include "tests/holdings.h"
#include "tests/online.h"

namespace {

struct LegionOnline : Online {
    Player& lord() { return server->lord("liubei1"); }
    void lead() {
        foundLegion(lord(), "桃园义军", ImageId(203));
        enter();
    }
    static constexpr int done = 1;
    /// Sends a request and waits for the reply. Returns `done`, or the error code of a refusal.
    template <class Message, class... Arguments>
    int ask(Message& message, Arguments... arguments) {
        int code = -7;
        message.ask(life, {arguments...}, [&] { code = done; }, [&](int why) { code = why; });
        settle();
        return code;
    }
    CorpsOfficial position(PlayerId member) {
        for (const CorpsMemberRecord& one : *server_CorpsMember)
            if (one.userID == member) return one.position;
        return CorpsOfficial::Member;
    }
};

} // namespace

TEST_F(LegionOnline, ALordCanFindJoinLeaveAndFoundALegion) {
    leaveLegion(lord());
    enter();
    EXPECT_EQ(ask(Packet_CorpsGetInfo), 1045);
    EXPECT_EQ(ask(Packet_GetShopList, ShopType::Legion), 1060);
    EXPECT_EQ(ask(Packet_BuyItem, ShopType::Legion, ShopId(3), GoodsGrid(1), Count(1)), 1023);
    EXPECT_EQ(ask(Packet_CorpsFind, 3), done);
    EXPECT_EQ(server_CorpsInfoDB->pages, 3);
    EXPECT_EQ(server_CorpsInfoDB->list.size(), 4u);
    for (const CorpsSummary& one : server_CorpsInfoDB->list) EXPECT_EQ(one.country, lord().main.nCountry);

    CorpsId open, careful, closed, full;
    for (int page = 1; page <= 3; ++page) {
        ask(Packet_CorpsFind, page);
        for (const CorpsSummary& one : server_CorpsInfoDB->list)
            (one.cur_num >= one.people                 ? full
             : one.limitType == CorpsAdmission::Open   ? open
             : one.limitType == CorpsAdmission::Closed ? closed
                                                       : careful) = one.id;
    }
    EXPECT_EQ(ask(Packet_CorpsApply, closed), 1063);
    EXPECT_EQ(ask(Packet_CorpsApply, full), 1055);
    int level = std::exchange(lord().main.level, 9);
    EXPECT_EQ(ask(Packet_CorpsApply, careful), 1049);
    lord().main.level = level;
    EXPECT_EQ(ask(Packet_CorpsApply, careful), done);
    EXPECT_EQ(ask(Packet_CorpsApply, careful), 1224);
    Legion::of(lord()).appliedTo.resize(5);
    EXPECT_EQ(ask(Packet_CorpsApply, open), 1214) << "five applications at a time";
    Legion::of(lord()).appliedTo.resize(1);
    EXPECT_EQ(ask(Packet_CorpsGetList, Applications::Sent), done);
    EXPECT_EQ(server_CorpsGetListDB->sent.at(0).id, careful);
    EXPECT_EQ(ask(Packet_CorpsApplyCanncel, careful), done);
    EXPECT_EQ(ask(Packet_CorpsFindOne, open), done);

    Packet_CorpsApply.ask(life, {open}, [&] { EXPECT_EQ(server_mainDB->nCorps, open); });
    settle();
    ask(Packet_CorpsGetInfo);
    EXPECT_EQ(server_CorpsGetInfoDB->name, server_CorpsGetOneInfo->name);
    EXPECT_EQ(server_CorpsGetInfoDB->cur_num, server_CorpsGetOneInfo->cur_num + 1);
    EXPECT_EQ(server_CorpsGetInfoDB->country, lord().main.nCountry);
    EXPECT_EQ(ask(Packet_CorpsASSET_INJECTION, E_SCIENCE_TYPE_CORPS_TREE), 1057);
    EXPECT_EQ(ask(Packet_CorpsScienceUp, E_SCIENCE_TYPE_CORPS_TREE), 1057);

    completeMissions(lord());
    pass(1.1);
    EXPECT_TRUE(server_MissionPromptDB->GetTypeState(Mission_Corps)) << "a reward can be claimed";

    EXPECT_EQ(ask(Packet_CorpsLeave), done);
    EXPECT_FALSE(server_mainDB->nCorps);
    EXPECT_EQ(server_mainDB->corpsName, "");
    pass(1.1);
    EXPECT_FALSE(server_MissionPromptDB->GetTypeState(Mission_Corps));
    EXPECT_EQ(ask(Packet_CreateCorps, "桃园义军", ImageId(203)), 1059);
    clock.set(clock.now() + 600);
    EXPECT_EQ(ask(Packet_CreateCorps, "虎贲营", ImageId(203)), 1041);
    EXPECT_EQ(ask(Packet_CreateCorps, "桃园 义军", ImageId(203)), 1072);
    Count gold = server_mainDB->gold;
    EXPECT_EQ(ask(Packet_CreateCorps, "桃园义军", ImageId(203)), done);
    EXPECT_EQ(server_mainDB->gold, gold - 20);
    EXPECT_EQ(server_mainDB->corpsName, "桃园义军");
}

TEST_F(LegionOnline, ALeaderAcceptsAppointsAndExpelsMembers) {
    lead();
    ask(Packet_CorpsGetList, Applications::Received);
    auto applicants = server_CorpsGetListDB->received;
    ASSERT_GE(applicants.size(), 3u);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(ask(Packet_CorpsApplyOperator, applicants[i].userID, i != 1), done);
    ask(Packet_CorpsGetMemList);
    EXPECT_EQ(server_CorpsMember->size(), 3u);
    Legion::of(lord()).info.people = 3;
    EXPECT_EQ(ask(Packet_CorpsApplyOperator, applicants[3].userID, true), 1055);

    EXPECT_EQ(ask(Packet_CorpsAppoint, CorpsOfficial::Deputy, applicants[0].userID), done);
    EXPECT_EQ(ask(Packet_CorpsAppoint, CorpsOfficial::Deputy, applicants[2].userID), 1215);
    EXPECT_EQ(ask(Packet_CorpsAppoint, CorpsOfficial::Deputy, applicants[1].userID), 1216);
    EXPECT_EQ(ask(Packet_CorpsExpel, applicants[2].userID), done);
    EXPECT_EQ(ask(Packet_CorpsSettingInfo, CorpsSettingKind::Admission, "2"), done);
    EXPECT_EQ(server_CorpsSettingDB->contetnt, "2");
    EXPECT_NE(ask(Packet_CorpsSettingInfo, CorpsSettingKind::Notice, "x"), done);
    ask(Packet_CorpsGetInfo);
    EXPECT_EQ(server_CorpsGetInfoDB->limitType, CorpsAdmission::Closed);
    EXPECT_EQ(server_CorpsGetInfoDB->cur_num, 2);

    EXPECT_EQ(ask(Packet_CorpsLeave), 1057);
    EXPECT_EQ(ask(Packet_CorpsAppoint, CorpsOfficial::Leader, applicants[0].userID), done);
    ask(Packet_CorpsGetMemList);
    EXPECT_EQ(position(applicants[0].userID), CorpsOfficial::Leader);
    EXPECT_EQ(position(session->packets.player), CorpsOfficial::Member);
    ASSERT_NE(ask(Packet_CorpsDelete), done);
    EXPECT_EQ(ask(Packet_CorpsExpel, applicants[0].userID), 1057);
    EXPECT_EQ(ask(Packet_CorpsSettingInfo, CorpsSettingKind::Admission, "0"), 1057);
    ask(Packet_CorpsDynamic);
    EXPECT_EQ(server_CorpsDynamicDB->back().playerName, applicants[0].name);
}

TEST_F(LegionOnline, ResearchCostsFundsTakesTimeAndIsAnnounced) {
    lead();
    lord().addItem(ItemId(231), 1);
    auto tree = E_SCIENCE_TYPE_CORPS_TREE;
    EXPECT_NE(ask(Packet_CorpsScienceUp, tree), done);
    EXPECT_EQ(ask(Packet_CorpsASSET_INJECTION, tree), done);
    EXPECT_EQ(server_ScienceAssetDB->amount, 1);
    EXPECT_NE(ask(Packet_CorpsASSET_INJECTION, tree), done);
    EXPECT_EQ(ask(Packet_CorpsScienceUp, tree), done);
    EXPECT_EQ(*server_CorpsScienceUpDB, 300);

    // When the research ends, the server pushes only the new level. The client then requests the list of
    // technologies and the legion's data by itself.
    ask(Packet_ScienceLevel);
    EXPECT_EQ(nthOrEmpty(*server_ScienceLevelDB, tree).m_time, 300);
    clock.set(clock.now() + 300);
    settle();
    EXPECT_EQ(server_ScienceLevelUpDB->level, 2);
    EXPECT_EQ(nthOrEmpty(*server_ScienceLevelDB, tree).m_time, 0);
    EXPECT_EQ(server_CorpsGetInfoDB->level, 2);
    ask(Packet_GetPrisonGridInfo);
    EXPECT_TRUE(nthOrEmpty(server_GetPrisonGridInfo->cells, 2).is_open)
        << "the prison follows the legion's level";
    EXPECT_TRUE(std::ranges::count(Legion::of(lord()).log, CorpsEvent::LevelUp, &CorpsEventRecord::eventID));
    EXPECT_FALSE(screens.overlay);

    auto mess = E_SCIENCE_TYPE_CORPS_MESS;
    Legion::of(lord()).raise(tree, 1);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(ask(Packet_CorpsASSET_INJECTION, mess), done);
    EXPECT_EQ(ask(Packet_CorpsScienceUp, mess), 1220);
    EXPECT_EQ(screens.said.back(), "1482");
    Legion::of(lord()).raise(tree, 2);
    EXPECT_EQ(ask(Packet_CorpsScienceUp, mess), done);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(ask(Packet_CorpsASSET_INJECTION, tree), done);
    EXPECT_EQ(ask(Packet_CorpsScienceUp, tree), 1222) << "one research at a time";
    Count held = server_itemDB->GetItemNumberByTempId(ItemId(231));
    EXPECT_EQ(ask(Packet_CorpsScienceSpeedUp, mess, held + 1), 1023);
    EXPECT_EQ(ask(Packet_CorpsScienceSpeedUp, mess, 1), done);
    EXPECT_EQ(*server_ScienceSpeedUp, 1200);
    EXPECT_EQ(server_itemDB->GetItemNumberByTempId(ItemId(231)), held - 1);
    EXPECT_NE(ask(Packet_CorpsASSET_INJECTION, E_SCIENCE_TYPE_CORPS_EVENT), done) << "it would be wasted";
    Legion::of(lord()).info.m_uCorpsMoney = 100;
    EXPECT_EQ(ask(Packet_CorpsASSET_INJECTION, E_SCIENCE_TYPE_CORPS_SHOP), 1218);
    Legion::of(lord()).researched = E_SCIENCE_TYPE_CORPS_EVENT; // as in a save of an older build
    ask(Packet_ScienceLevel);
    EXPECT_FALSE(Legion::of(lord()).researched) << "it would block other research";
}

TEST_F(LegionOnline, ItsOtherMembersStayActiveWhileTheLordIsAway) {
    leaveLegion(lord());
    joinLegion(lord(), 12);
    enter();
    ask(Packet_CorpsGetInfo);
    const CorpsInfoRecord before = *server_CorpsGetInfoDB;
    ask(Packet_ScienceLevel);
    auto levels = [] {
        Count sum = 0;
        for (const ScienceRecord& one : *server_ScienceLevelDB) sum += one.m_nLevel;
        return sum;
    };
    Count researched = levels();

    clock.set(clock.now() + 20 * aDay);
    pass(1.1);
    ask(Packet_CorpsGetMemList), ask(Packet_CorpsGetInfo), ask(Packet_ScienceLevel), ask(Packet_CorpsDynamic);
    auto seenSince = [](Count time) {
        return std::ranges::count_if(*server_CorpsMember, [=](auto& one) { return one.lastTime >= time; });
    };
    EXPECT_GT(seenSince(clock.now() - 3 * aDay), std::ssize(*server_CorpsMember) * 3 / 4);
    EXPECT_EQ(seenSince(clock.now() + 1), 0);
    EXPECT_GT(server_CorpsGetInfoDB->m_uCorpsMoney, before.m_uCorpsMoney);
    EXPECT_GT(server_CorpsGetInfoDB->cur_num, before.cur_num);
    EXPECT_EQ(server_CorpsGetInfoDB->cur_num, std::ssize(*server_CorpsMember));
    std::set<PlayerId> different;
    for (const CorpsMemberRecord& one : *server_CorpsMember) different.insert(one.userID);
    EXPECT_EQ(different.size(), server_CorpsMember->size()) << "nobody joins twice";
    EXPECT_GT(levels(), researched + 3);
    EXPECT_TRUE(std::ranges::is_sorted(*server_CorpsDynamicDB, {}, &CorpsEventRecord::time));
    EXPECT_GT(server_CorpsDynamicDB->back().time, clock.now() - aDay);
    EXPECT_LE(server_CorpsDynamicDB->size(), 50u);
}

TEST_F(LegionOnline, ALeaderDecidesHimselfOnResearchAndApplications) {
    enter();
    Legion& legion = Legion::of(lord());
    Count funds = legion.info.m_uCorpsMoney;
    legion.info.needLevel = 60;
    auto wait = [&](Count days) {
        auto waiting = legion.applicants;
        clock.set(clock.now() + days * aDay);
        pass(1.1);
        return legion.applicants.back().userID != waiting.back().userID;
    };
    EXPECT_TRUE(wait(20));
    EXPECT_EQ(legion.members.size(), 15u);
    EXPECT_EQ(legion.info.level, 5);
    EXPECT_LE(legion.applicants.size(), 6u);
    for (const CorpsApplicant& one : legion.applicants) EXPECT_GE(one.level, 60);
    Count donated = legion.info.m_uCorpsMoney - funds;
    EXPECT_GT(donated, 0);

    legion.info.limitType = CorpsAdmission::Closed;
    EXPECT_FALSE(wait(20));
    legion.info.limitType = CorpsAdmission::Open;
    EXPECT_FALSE(wait(400));
    EXPECT_GT(legion.members.size(), 15u);
    EXPECT_LE(legion.members.size(), 40u);
    EXPECT_LT(legion.info.m_uCorpsMoney, funds + 20 * donated) << "only a month is simulated";

    clock.set(clock.now() - 500 * aDay);
    pass(1.1);
    clock.set(clock.now() + 3 * aDay);
    pass(1.1);
    EXPECT_LT(legion.members[1].lastTime, clock.now()) << "the clock was set back";
}

TEST_F(LegionOnline, RecentContributionsAreThoseOfSevenDays) {
    enter();
    auto recent = [&](Count daysLater) {
        clock.set(clock.now() + daysLater * aDay);
        ask(Packet_CorpsPersonInfo);
        return server_CorpsPersonInfo->m_nContributeRecent;
    };
    ask(Packet_CorpsScienceDonate, 1);
    Count once = recent(0);
    EXPECT_GT(once, 0);
    EXPECT_EQ(recent(6), once);
    ask(Packet_CorpsScienceDonate, 1);
    EXPECT_EQ(recent(0), 2 * once);
    EXPECT_EQ(recent(1), once);
    ask(Packet_CorpsScienceDonate, 1);
    EXPECT_EQ(recent(0), 2 * once);
    EXPECT_EQ(server_CorpsPersonInfo->m_nContribute, 3 * once);
}

TEST_F(LegionOnline, ItsLeaderStartsTheCheapestResearchThatIsPossible) {
    joinLegion(lord(), 24);
    Legion& legion = Legion::of(lord());
    legion.info.m_uCorpsMoney = 1999;
    legion.sciences[E_SCIENCE_TYPE_CORPS_MEMBER - 1].m_CurAmount = 2; // funded, but headquarters are too low
    startResearch(lord(), clock.now());
    EXPECT_FALSE(legion.researched);
    legion.info.m_uCorpsMoney = 2100;
    startResearch(lord(), clock.now());
    EXPECT_EQ(legion.researched, E_SCIENCE_TYPE_CORPS_TREE);
    EXPECT_EQ(legion.info.m_uCorpsMoney, 100);
}

TEST_F(LegionOnline, OfficersSuitTheirPosts) {
    for (int number : {1, 12, 24}) {
        joinLegion(lord(), number);
        const Legion& legion = Legion::of(lord());
        for (const CorpsMemberRecord& one : legion.members) {
            EXPECT_GT(legion::GetOfficalLimitNum(one.position, legion.level(E_SCIENCE_TYPE_CORPS_OFFICER)) +
                          (one.position == CorpsOfficial::Member),
                      0);
            if (one.position == CorpsOfficial::Saintess) {
                EXPECT_GE(one.faceID, ImageId(144)) << "a man";
            }
        }
    }
}

TEST_F(LegionOnline, OnlyMembersCallTheLordsLegionTheirs) {
    leaveLegion(lord());
    joinLegion(lord(), 1);
    enter();
    int members = 0;
    ask(Packet_GetRankData, RANKING_LIST_ATHLETICS);
    for (const RankRecord& one : server_rankDB->list) {
        bool member = Legion::of(lord()).find(one.UserID);
        EXPECT_EQ(one.Corps == lord().main.corpsName, member) << one.Name;
        ask(Packet_GetGamerInfo, one.UserID);
        EXPECT_EQ(server_GamerInfoDB->bang_pai, one.Corps);
        members += member;
    }
    EXPECT_GT(members, 0);
}

TEST_F(LegionOnline, MealsDonationsAndFruitAreLimitedPerDay) {
    lead();
    int vip = std::exchange(lord().main.vip, 0);
    EXPECT_EQ(ask(Packet_CorpsMessHall, 3), 1010);
    lord().main.vip = vip;
    Count meat = server_mainDB->tili, silver = server_mainDB->silver;
    EXPECT_EQ(ask(Packet_CorpsMessHall, 2), done);
    EXPECT_EQ(server_mainDB->tili, meat + 50);
    EXPECT_EQ(server_mainDB->silver, silver - 20000);
    EXPECT_EQ(ask(Packet_CorpsMessHall, 1), 1054);
    ask(Packet_CorpsScienceUpDate, E_SCIENCE_TYPE_CORPS_MESS);
    EXPECT_EQ(GetScienceUpdate(E_SCIENCE_TYPE_CORPS_MESS)->nMoneyType, 2);
    EXPECT_EQ(ask(Packet_BuyVIPNum, 17, std::optional<SceneId>(), std::optional<PointIndex>()), done);
    EXPECT_EQ(ask(Packet_CorpsMessHall, 1), done);

    Count money = Legion::of(lord()).info.m_uCorpsMoney, merit = server_mainDB->Family_Prestige;
    for (int i = 0; i < 10; ++i) EXPECT_EQ(ask(Packet_CorpsScienceDonate, 1), done);
    EXPECT_EQ(server_mainDB->Family_Prestige, merit + 200);
    EXPECT_EQ(Legion::of(lord()).info.m_uCorpsMoney, money + 5000);
    for (int purchase : {1, 2}) {
        EXPECT_EQ(ask(Packet_CorpsScienceDonate, 1), 1053) << purchase;
        EXPECT_EQ(ask(Packet_BuyVIPNum, 16, std::optional<SceneId>(), std::optional<PointIndex>()), done);
        for (int i = 0; i < 10; ++i) EXPECT_EQ(ask(Packet_CorpsScienceDonate, 1), done) << purchase;
    }
    ask(Packet_CorpsPersonInfo);
    EXPECT_EQ(server_CorpsPersonInfo->m_nContribute, 600);
    EXPECT_EQ(server_CorpsPersonInfo->m_nContributeRecent, 600);
    ask(Packet_CorpsDynamic);
    EXPECT_EQ(server_CorpsDynamicDB->back().playerName, lord().main.name);
    clock.set(clock.now() + 86400);
    EXPECT_EQ(ask(Packet_CorpsScienceDonate, 1), done);

    ask(Packet_CorpsScienceUpDate, E_SCIENCE_TYPE_CORPS_TREE);
    EXPECT_TRUE(legion::isRipe(*GetScienceUpdate(E_SCIENCE_TYPE_CORPS_TREE)));
    Count pool = server_mainDB->GeneralExpPool;
    EXPECT_EQ(ask(Packet_CorpsTreeGet), done);
    EXPECT_EQ(server_CorpsTreeDB->nMoneyNum, 1400);
    EXPECT_EQ(server_CorpsTreeDB->nVIPNum, 1400 * 250 / 100);
    EXPECT_EQ(server_mainDB->GeneralExpPool, pool + 1400 + 1400 * 250 / 100);
    EXPECT_EQ(ask(Packet_CorpsTreeGet), 1054);
}

TEST_F(LegionOnline, MercenariesCanBeHiredRenewedAndBlessed) {
    lead();
    EXPECT_EQ(ask(Packet_MercenaryFire, 1), done); // the mercenary that the test's lord has from the start
    ask(Packet_MercenaryRobot);
    ASSERT_EQ(server_MercenaryRobotDB->list.size(), 4u);
    MercenaryRecord wanted = server_MercenaryRobotDB->list[3];
    EXPECT_FALSE(wanted.name.empty());
    ask(Packet_MercenaryCamp, 4, MercenaryList::Candidates);
    ASSERT_EQ(server_MercenaryCampInfo->hire.size(), 1u);
    EXPECT_EQ(server_MercenaryCampInfo->team.size(), 6u);
    MercenaryCost price = server_MercenaryCampInfo->hire[0];
    Count purse = *lord().balanceOf(price.type);
    EXPECT_EQ(ask(Packet_HireMercenary, 4), done);
    EXPECT_EQ(*lord().balanceOf(price.type), purse - price.num * 9 / 10);
    EXPECT_EQ(ask(Packet_HireMercenary, 4), 1071);
    MainDataRecord veteran = lord().main;
    lord().main.level = 20, lord().main.vip = 0;
    lord().pushChanges();
    EXPECT_EQ(ask(Packet_HireMercenary, 1), 1068) << "the second slot is locked";
    lord().main = veteran;
    ask(Packet_CorpsYetMercenary);
    ASSERT_EQ(server_MercenaryInfoDB->size(), 3u);
    EXPECT_EQ(nthOrEmpty(*server_MercenaryInfoDB, 1).onlyID, wanted.onlyID);
    EXPECT_EQ(nthOrEmpty(*server_MercenaryInfoDB, 1).times, (19 * 60 + 5) * 60); // from 09:00 until 04:05
    EXPECT_EQ(nthOrEmpty(*server_MercenaryInfoDB, 2).id, 0);
    EXPECT_EQ(ask(Packet_MercenaryRenew, 1, 10), 1070);
    EXPECT_EQ(ask(Packet_MercenaryRenew, 1, 9), done);
    EXPECT_EQ(ask(Packet_MercenaryRefresh), done);
    EXPECT_EQ(server_MercenaryRobotDB->refreshed, 1);

    auto dragon = SpiritBeast_QingLong;
    EXPECT_EQ(ask(Packet_AniBless, dragon, 1), 1054);
    EXPECT_EQ(ask(Packet_UseItem, lord().items.GetGird(ItemId(238)), 2, ItemId(238)), done);
    ask(Packet_AniGetInfo, dragon);
    EXPECT_EQ(server_AniInfoDB->Cue_Per, 30);
    Count gold = server_mainDB->gold;
    EXPECT_EQ(ask(Packet_AniTribute, dragon, TributeKind::Gold), done);
    EXPECT_EQ(*server_AniCurPer, 50);
    EXPECT_EQ(server_mainDB->gold, gold - 2);
    EXPECT_TRUE(nthOrEmpty(*server_AniPerstigeDB, dragon).is_open);
    EXPECT_EQ(ask(Packet_AniTribute, dragon, TributeKind::Gold), 1229);
    EXPECT_EQ(ask(Packet_AniBless, dragon, 3), 1230);
    EXPECT_EQ(ask(Packet_AniBless, dragon, 2), done);
    EXPECT_EQ(server_CountryAnimalBuffDB->of(TeamId(1), dragon), 100);
    EXPECT_EQ(ask(Packet_MercenaryFire, 1), done);
    EXPECT_EQ(server_CountryAnimalBuffDB->of(TeamId(1), dragon), 0) << "the next one is not blessed yet";
    EXPECT_EQ(ask(Packet_AniCountryInfo), done);
    EXPECT_EQ(server_AniQueryInfo->at(0).nTime, server_AniQueryInfo->at(0).nTotalTime);
    std::set<CityId> cities;
    for (const GarrisonEntry& one : *server_AniQueryInfo) cities.insert(one.nCountryID);
    EXPECT_GT(cities.size(), 3u) << "the beasts spread over the kingdom";
    GarrisonEntry coming = server_AniQueryInfo->at(1);
    EXPECT_TRUE(frontOf(lord()).owns(coming.nCountryID));
    clock.set(clock.now() + coming.nTime + 60);
    changeCity(lord(), CityId(250), countryOf(lord()), COUNTRYWAR_CITY_PEACE);
    ask(Packet_AniCountryInfo);
    EXPECT_EQ(server_AniQueryInfo->at(1).nCountryID, coming.nCountryID)
        << "even if another town is conquered";
    EXPECT_EQ(server_AniQueryInfo->at(1).nTime, coming.nTotalTime) << "it has arrived and stays for a while";
}

TEST_F(LegionOnline, ContractsRenewedAfterTheirEndAlsoEndEarlyInTheMorning) {
    lead();
    clock.set(clock.now() + 10 * aDay); // the veteran's mercenary stays for three days
    addBeastPrestige(lord(), SpiritBeast_QingLong, 50);
    EXPECT_EQ(ask(Packet_AniBless, SpiritBeast_QingLong, 2), 1230);
    EXPECT_EQ(ask(Packet_MercenaryRenew, 1, 2), done);
    ask(Packet_CorpsYetMercenary);
    EXPECT_EQ(
        nthOrEmpty(*server_MercenaryInfoDB, 1).times, aDay + 19 * anHour + 5 * aMinute); // 09:00 to 04:05
}

TEST_F(LegionOnline, ABeastBlessesThreeTimesADayAndRewardsItEachTime) {
    lead();
    addBeastPrestige(lord(), SpiritBeast_BaiHu, 500);
    Holdings holdings;
    holdings.changes();
    for (int i = 0; i < 3; ++i) EXPECT_EQ(ask(Packet_AniBless, SpiritBeast_BaiHu, 1), done);
    EXPECT_EQ(holdings.changes(), "军团贡献+150 白虎之魂+6");
    EXPECT_EQ(ask(Packet_AniBless, SpiritBeast_BaiHu, 1), 1080);
    addBeastPrestige(lord(), SpiritBeast_BaiHu, -385); // uses up the rest
    EXPECT_EQ(ask(Packet_AniTribute, SpiritBeast_BaiHu, TributeKind::Gold), 1080);
    clock.set(clock.now() + aDay);
    EXPECT_EQ(ask(Packet_AniTribute, SpiritBeast_BaiHu, TributeKind::Gold), done);
    EXPECT_EQ(ask(Packet_AniBless, SpiritBeast_BaiHu, 1), done);
}

TEST_F(LegionOnline, TheEyeHelpsToTakeMorePrisoners) {
    lead();
    lord().addItem(ItemId(236), 4);
    EXPECT_EQ(ask(Packet_UsePrisonItem, ItemId(236), 3), done);
    EXPECT_EQ(ask(Packet_UsePrisonItem, ItemId(236), 1), done);
    EXPECT_EQ(server_UsePrisonItem->nNum, 20);
    ask(Packet_GetPrisonGridInfo);
    Count before = server_GetPrisonGridInfo->total;
    for (int i = 0; i < 20; ++i) takePrisoner(lord(), "曹洪");
    ask(Packet_GetPrisonGridInfo);
    EXPECT_GT(server_GetPrisonGridInfo->total, before + 20);
    ask(Packet_GetPrisonItemInfo);
    EXPECT_EQ(server_GetPrisonItemInfo->nEyeValidNum, 0);
    ask(Packet_GetPrisonBoxRewardInfo);
    EXPECT_GE(server_GetPrisonBoxInfo->boxes, 3) << "prisoners fill the bar of the box";
}

TEST_F(LegionOnline, ANewLordsPrisonIsEmptyUntilHeTakesPrisoners) {
    Player fresh(lord().id, clock, dice);
    makeNewLord(fresh, "关云长", 1, ImageId(141), 2);
    ASSERT_TRUE(lord().load(fresh.save()));
    lead();
    for (Count prisoners : {0, 1}) {
        ask(Packet_GetPrisonGridInfo);
        EXPECT_EQ(server_GetPrisonGridInfo->total, prisoners);
        ask(Packet_CatchList);
        EXPECT_EQ(std::ssize(*server_CatchListDB), prisoners);
        ask(Packet_GetPrisonBoxRewardInfo);
        EXPECT_EQ(server_GetPrisonBoxInfo->bar, prisoners);
        takePrisoner(lord(), "曹洪");
    }
}

TEST_F(LegionOnline, PrisonCellsAndBoxesGiveTheirRewards) {
    lead();
    auto cell = [](int number) { return nthOrEmpty(server_GetPrisonGridInfo->cells, number); };
    lord().addItem(ItemId(237), 1);
    ask(Packet_GetPrisonGridInfo);
    EXPECT_TRUE(cell(1).is_open);
    EXPECT_EQ(cell(1).cur_num, 40);
    Holdings holdings;
    holdings.changes();
    EXPECT_EQ(ask(Packet_PrisonTaskPay, 1), done);
    EXPECT_EQ(holdings.changes(), "银币+30000");
    EXPECT_EQ(ask(Packet_PrisonTaskPay, 1), 1226);
    EXPECT_EQ(ask(Packet_OpenPrisonGrid, 2), 1225);
    Count gold = server_mainDB->gold;
    EXPECT_EQ(ask(Packet_OpenPrisonGrid, 6), done);
    EXPECT_EQ(server_mainDB->gold, gold - 100);
    ask(Packet_GetPrisonGridInfo);
    EXPECT_TRUE(cell(1).is_get && cell(6).is_open && !cell(2).is_open);
    EXPECT_NE(ask(Packet_PrisonTaskPay, 6), done) << "it is not full yet";

    int goods = 0;
    auto listening = goodsReceived.listen([&](const Gains& gains) { goods += int(gains.items.size()); });
    ask(Packet_GetPrisonBoxRewardInfo);
    EXPECT_EQ(server_GetPrisonBoxInfo->bar, 7); // the reward has added 3
    for (Count left = server_GetPrisonBoxInfo->boxes; left > 0; --left)
        EXPECT_EQ(ask(Packet_GetPrisonBoxReward), done);
    EXPECT_GT(goods, 0);
    EXPECT_EQ(holdings.changes(), "元宝-100 吕布将魂+2");
    EXPECT_NE(ask(Packet_GetPrisonBoxReward), done);
    EXPECT_EQ(ask(Packet_UsePrisonItem, ItemId(237), 1), done);
    EXPECT_EQ(server_UsePrisonItem->nType, Capture::Hand);
    EXPECT_EQ(server_UsePrisonItem->nNum, 1);
    ask(Packet_CatchList);
    EXPECT_FALSE(server_CatchListDB->at(0).name.empty());
}
