// Everyday actions on the built-in server: mails, missions, the tavern, signing in, topping up and chat.
#include <fmt/format.h>

#include "game/Base/times.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/chat.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/mail.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/signin.h"
#include "game/Network/packet/vip.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/dungeon.h"
#include "game/serverDB/luckydraw.h"
#include "game/serverDB/signin.h"
#include "game/serverDB/vip.h"
#include "server/world/goals.h"
#include "server/world/missionsets.h"
#include "server/world/progress.h"
#include "server/world/war.h"
#include "tests/deeds.h"
#include "tests/holdings.h"
#include "tests/online.h"

struct Daily : Online {
    void done() { ++called; }
    int called = 0;
    Holdings holdings;
};

TEST_F(Daily, AMailIsDeletedWhenItsRewardIsClaimed) {
    enter();
    ASSERT_EQ(server_mailDB->size(), 12u);
    MailId text = server_mailDB->at(0).ID, gift = server_mailDB->at(1).ID;
    Packet_GetMailInfo.ask(life, {text}, [&] { done(); });
    settle();
    EXPECT_TRUE(server_mailInfoDB->RewardItem.empty());
    Packet_GetMailInfo.ask(life, {gift}, [&] { done(); });
    settle();
    EXPECT_FALSE(server_mailInfoDB->RewardItem.empty());
    Count gold = server_mainDB->gold;
    Packet_GetMailReward.ask(life, {gift}, [&] {
        EXPECT_GT(server_mainDB->gold, gold); // pushed before the reply
        done();
    });
    Packet_GetMailList.ask(life, {});
    settle();
    EXPECT_EQ(called, 3);
    EXPECT_EQ(server_mailDeleteDB->value, gift.value);
    EXPECT_EQ(server_mailDB->size(), 11u);
    EXPECT_EQ(server_mailDB->at(0).Status, 2);
    Packet_GetMailReward.ask(life, {gift}, [&] { done(); });
    settle();
    EXPECT_EQ(called, 3);
    EXPECT_EQ(screens.said, std::vector<std::string>{"601"});
}

TEST_F(Daily, ActionsCompleteMissionsThatCanBeClaimedOnce) {
    enter();
    Packet_GetNormalMissionData.ask(life, {Mission_Daily});
    settle();
    auto drawing = [&] {
        return std::ranges::find(server_NormalMissionDB->Mission, MissionId(3), &MissionRecord::TaskID)
            ->TaskState;
    };
    EXPECT_EQ(drawing(), NotFinished);
    std::string told;
    life.keep(missionChanged.listen([&](MissionKind kind, const MissionTaskRecord& one) {
        told += fmt::format("{}:{}={} ", int(kind), one.TaskID.value, int(one.TaskState));
    }));
    life.keep(dailyScoreChanged.listen([&](Count score, int, MissionState) {
        told += fmt::format("score {} ", score);
    }));

    Packet_LuckyDraw.ask(life, {PubType::Sliver, 1}, [&] { done(); });
    settle();
    EXPECT_EQ(told, "1:3=0 ");
    holdings.changes();
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_Daily, 3}, [&](int result) { called += result; });
    settle();
    EXPECT_EQ(told, "1:3=0 1:3=2 score 5 ");
    EXPECT_EQ(holdings.changes(), "主将经验+210 银币+3500");
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_Daily, 3}, [&](int) { done(); }); // already claimed
    settle();
    EXPECT_EQ(called, 2);

    // A claimed main mission is replaced by the next one.
    Packet_GetNormalMissionData.ask(life, {Mission_MainLine});
    settle();
    told.clear();
    ASSERT_EQ(server_NormalMissionMainLineDB->front().TaskState, FinishedNotReceived);
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_MainLine, 1}, [&](int) { done(); });
    settle();
    EXPECT_EQ(told, "0:2=0 ");
    EXPECT_EQ(holdings.changes(), "主将经验+40 经验丹+1 银币+2000");
    EXPECT_TRUE(server_MissionPromptDB->GetTypeState(Mission_MainLine));

    // Claimed daily missions fill a score, which opens chests. The first one needs 20 points. From level 81
    // on it needs 40, but a chest that is ready stays so.
    for (int monthCard : {5, 6}) Packet_RechargeVIP.ask(life, {monthCard}), settle();
    for (int mission : {1, 2})
        Packet_GetReceiveMissionNormalData.ask(life, {Mission_Daily, mission}), settle();
    server->lord("liubei1").main.level = 81;
    holdings.changes();
    for (int twice = 0; twice < 2; ++twice) {
        Packet_GetReceiveMissionBoxData.ask(life, {0}, [&](auto...) { done(); });
        settle();
    }
    EXPECT_EQ(called, 4);
    EXPECT_EQ(holdings.changes(), "比武令牌+2 经验丹+3 银币+30000");

    clock.set(clock.now() + aDay);
    Packet_GetNormalMissionData.ask(life, {Mission_Daily});
    settle();
    EXPECT_EQ(drawing(), NotFinished);
    EXPECT_EQ(server_NormalMissionDB->Score, 0);
    EXPECT_EQ(server_NormalMissionDB->box(1).BoxState, NotFinished);
}

TEST_F(Daily, MainMissionsDependOnTheLordsLevel) {
    Player& lord = server->lord("liubei1");
    enter();
    const struct {
        int level;
        MissionState ofLevel10, ofTheTower;
    } cases[] = {{9, NotFinished, MissionLock},
                 {10, FinishedNotReceived, MissionLock},
                 {30, FinishedNotReceived, FinishedNotReceived}};
    for (auto [level, ofLevel10, ofTheTower] : cases) {
        lord.main.level = level;
        Packet_GetNormalMissionData.ask(life, {Mission_MainLine});
        settle();
        EXPECT_EQ(server_NormalMissionMainLineDB->at(2).TaskState, ofLevel10) << level;
        EXPECT_EQ(server_NormalMissionMainLineDB->at(3).TaskState, ofTheTower) << level;
    }
}

TEST_F(Daily, TheMissionToArmTheFormationNeedsEveryGeneral) {
    Player& lord = server->lord("liubei1");
    TableRow mission = table("maintask").first("TaskID", 1004);
    for (int armed = 1; armed <= 5; ++armed) {
        auto& pieces = lord.matrix[armed - 1].equipgrid;
        std::fill_n(std::begin(pieces), 4, Grid(1));
        EXPECT_EQ(achieved(lord, mission.id<MissionId>()), armed == 5) << armed;
    }
}

TEST_F(Daily, BattlesCountForDailyMissionsOnlyIfWon) {
    enter();
    const struct {
        int scene, point, mission;
    } battles[] = {{10500, 1, 5}, {20100, 1, 6}, {30100, 1, 7}, {50100, 8, 10}};
    for (auto [scene, point, mission] : battles)
        for (int stars : {-1, 3}) {
            Packet_BattleBegin.ask(life, {SceneId(scene), PointIndex(point)});
            Packet_BattleEnd.ask(life, {SceneId(scene), PointIndex(point), stars});
            Packet_GetNormalMissionData.ask(life, {Mission_Daily});
            settle();
            auto found = std::ranges::find(
                server_NormalMissionDB->Mission, MissionId(mission), &MissionRecord::TaskID);
            EXPECT_EQ(found->Count, stars == 3) << scene;
        }
}

TEST_F(Daily, AnAutomaticClimbCountsForTheDailyMissionToo) {
    enter();
    for (auto command : {ClimbingTower_CMD_Reset, ClimbingTower_CMD_StarMopUp})
        Packet_ClimbingTowerSet.ask(life, {command}), settle();
    clock.set(clock.now() + anHour);
    Packet_GetFuBenInfo.ask(life, {DungeonsType::ClimbingTower});
    Packet_GetNormalMissionData.ask(life, {Mission_Daily});
    settle();
    auto found = std::ranges::find(server_NormalMissionDB->Mission, MissionId(10), &MissionRecord::TaskID);
    EXPECT_EQ(found->Count, 1);
}

TEST_F(Daily, TheFirstTavernDrawIsFreeAndBringsAGeneral) {
    enter();
    auto kind = [](const ItemAmount& item) { return table("item").getDataById(item.id).number("item_type"); };
    for (auto [tavern, purse, price] : {std::tuple{PubType::Sliver, &MainDataRecord::silver, 17820},
                                        {PubType::Gold, &MainDataRecord::gold, 1782}}) {
        Count had = *server_mainDB.*purse;
        Packet_LuckyDraw.ask(life, {tavern, 1}, [&] { done(); });
        settle();
        const std::vector<ItemAmount> first = server_LuckyDrawItemDB->ItemArrs;
        ASSERT_EQ(first.size(), 2u);
        EXPECT_EQ(kind(first[0]), E_BAGITEM_TYPE_GENERAL);
        EXPECT_EQ(first[1].id, server_LuckyDrawItemDB->BaseRewardID);
        EXPECT_EQ(*server_mainDB.*purse, had);
        Packet_LuckyDraw.ask(life, {tavern, 10}, [&] { done(); });
        settle();
        const auto& ten = server_LuckyDrawItemDB->ItemArrs;
        ASSERT_EQ(ten.size(), 11u);
        EXPECT_EQ(kind(ten[0]), E_BAGITEM_TYPE_GENERAL) << "ten draws always bring one";
        EXPECT_EQ(ten[10], (ItemAmount{first[1].id, 10 * first[1].count}));
        EXPECT_EQ(*server_mainDB.*purse, had - price);
    }
    EXPECT_EQ(called, 4);
    EXPECT_EQ(server_mainDB->nLuckydrawNum_Gold, 0);
    EXPECT_EQ(server_mainDB->nCountDown_Gold, 15 * 3600); // until midnight
}

TEST_F(Daily, KingdomMissionSetsCanBeCompleted) {
    server->lord("liubei1").main.nCorps = CorpsId(5);
    enter();
    EXPECT_TRUE(server_MissionCountryWarStateDB->SanGuoTask);
    auto ask = [&] {
        Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_THREE_KINGDOMS});
        settle();
        MissionTasks all = server_NormalMissionCWarDB->CWarMission;
        all.insert(all.end(), server_NormalMissionCWarDB->PersonalMission.begin(),
                   server_NormalMissionCWarDB->PersonalMission.end());
        return all;
    };
    completeMissions(server->lord("liubei1"));
    auto tasks = ask();
    ASSERT_EQ(tasks.size(), 5u);
    for (const MissionTaskRecord& task : tasks) {
        holdings.changes();
        Packet_GetReceiveMissionNormalData.ask(life, {Mission_CountryWar, task.Index}, [&](int) { done(); });
        settle();
        EXPECT_NE(holdings.changes(), "");
    }
    ask();
    EXPECT_EQ(called, 5);
    EXPECT_EQ(server_NormalMissionCWarDB->RewardState, FinishedNotReceived);
    EXPECT_TRUE(server_MissionPromptDB->GetTypeState(Mission_CountryWar))
        << "the reward of the whole set waits";
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_CountryWar, 0}, [&](int) { done(); });
    ask();
    EXPECT_EQ(server_NormalMissionCWarDB->RewardState, HaveReceived);
    EXPECT_EQ(holdings.changes(), "主将经验+240 洗炼石+4 银币+7000");
    EXPECT_FALSE(server_MissionPromptDB->GetTypeState(Mission_CountryWar));
    clock.set(clock.now() + 3 * anHour); // at noon there are new missions
    ask();
    EXPECT_EQ(server_NormalMissionCWarDB->RewardState, NotFinished);
}

TEST_F(Daily, RewardsOfLevelUpMissionsWaitUntilTheyAreClaimed) {
    enter();
    auto first = [&] {
        Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_LV_UP_SHU});
        settle();
        const MissionTasks& list = server_NormalMissionCWarLevelUpDB->CWarMissionLevelUp;
        return *std::ranges::find(list, 1, &MissionTaskRecord::Index);
    };
    completeMissions(server->lord("liubei1"));
    clock.set(clock.now() + aDay);
    EXPECT_EQ(first().TaskState, FinishedNotReceived);
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_Special, first().Index}, [&](int) { done(); });
    settle();
    EXPECT_EQ(called, 1);
    clock.set(clock.now() + aDay);
    EXPECT_EQ(first().TaskState, NotFinished);
}

TEST_F(Daily, LegionMissionsCanBeRefreshedAndSavedUp) {
    server->lord("liubei1").main.nCorps = CorpsId(5);
    enter();
    Packet_GetReceiveMissionCorpsData.ask(life, {}, [&] { done(); });
    settle();
    EXPECT_EQ(server_NormalMissionCorpsDB->CorpsMission.size(), 7u);
    int pushed = 0;
    life.keep(server_NormalMissionCorpsDB.changed.listen([&](Change change) { pushed += !change.asked; }));
    Packet_GetReceiveMissionCorpsRefresh.ask(life, {}, [&](bool ok) { called += ok; });
    settle();
    EXPECT_EQ(called, 2);
    EXPECT_EQ(pushed, 1);
    EXPECT_EQ(server_NormalMissionCorpsDB->FreeRefreshTimes, 3);

    // Three more can be completed for each day that has passed, up to 20. If the clock is set back, a new day
    // begins.
    std::vector<Count> left{server_NormalMissionCorpsDB->SurPlusFinishTimes};
    for (int days : {1, -5, 3, 400}) {
        clock.set(clock.now() + days * aDay);
        Packet_GetReceiveMissionCorpsData.ask(life, {});
        settle();
        left.push_back(server_NormalMissionCorpsDB->SurPlusFinishTimes);
    }
    EXPECT_EQ(left, (std::vector<Count>{3, 6, 9, 18, 20}));
}

TEST_F(Daily, KingdomMissionsChangeOnlyAtNoonAndInTheEvening) {
    enter();
    auto claimed = [&] {
        Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_THREE_KINGDOMS});
        settle();
        return std::ranges::count(
            server_NormalMissionCWarDB->PersonalMission, HaveReceived, &MissionTaskRecord::TaskState);
    };
    constexpr Count lastOfFebruary = 59 * aDay; // from the 1st of January, 09:00
    const Count morning = clock.now() + lastOfFebruary;
    bool announced = false;
    life.keep(worldMissionsReleased.listen([&](E_WORLD_MISSION_TASK_TYPE type) {
        if (type == E_WORLD_TASK_THREE_KINGDOMS) announced = true;
    }));
    const struct {
        Count seconds; ///< since 09:00
        bool fresh;
    } moments[] = {
        {0, true},           {3 * anHour - 1, false}, {3 * anHour, true},       {11 * anHour - 1, false},
        {11 * anHour, true}, {15 * anHour, false},    {27 * anHour - 1, false}, {27 * anHour, true}};
    for (auto [seconds, fresh] : moments) {
        clock.set(morning + seconds);
        announced = false;
        // A victory in the same second would call this before the new missions are announced.
        hasClaimable(server->lord("liubei1"), Mission_CountryWar);
        settle();
        EXPECT_TRUE(announced || !fresh) << seconds;
        EXPECT_EQ(claimed(), fresh ? 0 : 1) << seconds;
        EXPECT_GT(server_NormalMissionCWarDB->SurPlusTime, 0);
        completeMissions(server->lord("liubei1"));
        int first = server_NormalMissionCWarDB->PersonalMission.at(0).Index;
        if (fresh) Packet_GetReceiveMissionNormalData.ask(life, {Mission_CountryWar, first});
        settle();
    }
}

TEST_F(Daily, CountdownsAreRightWhenClocksChange) {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1); // summer time, from the end of March to the end of October
    tzset();
    enter();
    auto claimed = [&] {
        for (auto type : {E_WORLD_TASK_THREE_KINGDOMS, E_WORLD_TASK_TRIAL})
            Packet_GetReceiveMissionCWarData.ask(life, {type});
        settle();
        return std::ranges::count(
            server_NormalMissionCWarDB->PersonalMission, HaveReceived, &MissionTaskRecord::TaskState);
    };
    // The midnights before clocks change, with the hours until noon.
    for (auto [midnight, untilNoon] : {std::pair{1711839600, 11}, {1729980000, 13}}) {
        clock = engine::Clock(midnight);
        EXPECT_EQ(claimed(), 0);
        EXPECT_EQ(server_NormalMissionCWarDB->SurPlusTime, untilNoon * anHour);
        EXPECT_EQ(server_NormalMissionCWarShiLianDB->SurPlusTime, (untilNoon + 12) * anHour);
        completeMissions(server->lord("liubei1"));
        int first = server_NormalMissionCWarDB->PersonalMission.at(0).Index;
        Packet_GetReceiveMissionNormalData.ask(life, {Mission_CountryWar, first});
        clock.set(midnight + untilNoon * anHour - 1);
        EXPECT_EQ(claimed(), 1);
        clock.set(midnight + untilNoon * anHour);
        EXPECT_EQ(claimed(), 0);
    }
    // Some countries change their clocks at midnight: forward to 1:00, and in autumn back to 23:00.
    setenv("TZ", "EET-2EEST,M4.5.5/0,M10.5.4/24", 1);
    tzset();
    for (auto [halfPast11, minutes] : {std::pair{1714080600, 30}, {1730406600, 90}}) {
        clock = engine::Clock(halfPast11);
        EXPECT_EQ(untilTomorrow(server->lord("liubei1")), minutes * 60);
    }
    unsetenv("TZ");
    tzset();
}

TEST_F(Daily, ATrialEndsWithItsCountdown) {
    enter();
    auto claimed = [&] {
        Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_TRIAL});
        settle();
        return std::ranges::count(server_NormalMissionCWarShiLianDB->PersonalMissionShiLian, HaveReceived,
                                  &MissionTaskRecord::TaskState);
    };
    EXPECT_EQ(claimed(), 0);
    const ShiLianMissions& trial = *server_NormalMissionCWarShiLianDB;
    completeMissions(server->lord("liubei1"));
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_ShiLian, trial.PersonalMissionShiLian.at(0).Index});
    settle();
    clock.set(clock.now() + trial.SurPlusTime - 1);
    EXPECT_EQ(claimed(), 1);
    clock.set(clock.now() + 1);
    EXPECT_EQ(claimed(), 0);
}

TEST_F(Daily, UpToLevel59TrialsTakePlaceOnSaturdayAfternoons) {
    server->lord("liubei1").main.level = 59;
    enter();
    auto left = [&](int day, Count time) {
        clock.set(firstMorning.now() + day * aDay + secondsOfDay(time) - secondsOfDay(900));
        Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_TRIAL});
        settle();
        return server_NormalMissionCWarShiLianDB->SurPlusTime;
    };
    auto claimable = [&] {
        completeMissions(server->lord("liubei1"));
        pass(1);
        return server_MissionPromptDB->GetTypeState(Mission_ShiLian);
    };
    constexpr int friday = 4, saturday = 5;
    EXPECT_EQ(left(friday, 1430), 0);
    EXPECT_EQ(left(saturday, 1429), 0);
    EXPECT_FALSE(claimable());
    bool announced = false;
    life.keep(worldMissionsReleased.listen([&](E_WORLD_MISSION_TASK_TYPE type) {
        announced |= type == E_WORLD_TASK_TRIAL;
    }));
    EXPECT_EQ(left(saturday, 1430), anHour);
    EXPECT_TRUE(announced);
    EXPECT_TRUE(claimable());
    EXPECT_EQ(left(saturday, 1530), 0);
    EXPECT_FALSE(claimable());
}

TEST_F(Daily, MissionsAttackOtherKingdomsAndDefendTheLordsOwn) {
    Player& lord = server->lord("liubei1");
    lord.main.gold = 1'000'000;
    enter();
    for (int week = 1; int country : {3, 1, 2}) {
        clock.set(firstMorning.now() + 30 * week++ * 7 * aDay); // kingdoms can be changed only on Mondays
        settle();
        Packet_TreasonCountry.ask(life, {country});
        settle();
        ASSERT_EQ(lord.main.nCountry, country);
        for (int drawn = 0; drawn < 20; ++drawn) {
            for (const MissionTaskRecord& one : corpsMissions(lord).CorpsMission) {
                TableRow task = table("task").getDataById(one.TaskID);
                // Completed missions are kept until they are claimed, even if the lord changes kingdoms.
                if (one.TaskState == FinishedNotReceived) continue;
                bool attack = task.text("Text").find("敌") != std::string_view::npos;
                EXPECT_NE(task.number("CondID2") == country, attack) << task.text("Name") << country;
            }
            Packet_GetReceiveMissionCorpsRefresh.ask(life, {}, [&](bool ok) { called += ok; });
            settle();
        }
        clock.set(clock.now() + 4 * anHour); // from now on, every step brings new missions
        int held = 0;
        for (int half = 0; half < 46; ++half) {
            clock.set(clock.now() + aDay / 2);
            Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_THREE_KINGDOMS});
            settle();
            const MissionTaskRecord& task = server_NormalMissionCWarDB->CWarMission.at(0);
            EXPECT_NE(task.AttackType, country);
            EXPECT_FALSE(frontOf(lord).fogOver(task.AttackID));
            EXPECT_TRUE(isMissionCity(lord, task.AttackType ? task.AttackID : task.DefenseID));
            if (task.AttackType) continue;
            ++held;
            EXPECT_EQ(task.DefenseType, country);
            CityId capital = war::GetMainCityByCountry(COUNTRY_TYPE(country));
            EXPECT_FALSE(frontOf(lord).PathFinding(capital, task.DefenseID).way.empty());
            EXPECT_FALSE(frontOf(lord).fogOver(task.DefenseID));
        }
        EXPECT_GT(held, 0);
    }
    EXPECT_EQ(called, 40) << "in Wu, all missions that the lord can do are listed already";
}

TEST_F(Daily, ASecondSignInOnTheSameDayIsRefused) {
    enter();
    for (int day = 1; day <= 2; ++day) {
        for (int twice = 0; twice < 2; ++twice) {
            Packet_SignInDaily.ask(life, {}, [&] { done(); });
            Packet_SignInLuxury.ask(life, {}, [&] { done(); });
            settle();
        }
        Packet_SignInReward.ask(life, {});
        settle();
        EXPECT_EQ(called, 2 * day);
        EXPECT_EQ(server_SignInReward->SignInNum, day);
        EXPECT_FALSE(server_SignInReward->JudgeUnSignInStatus());
        clock.set(clock.now() + 86400);
    }
    server->lord("liubei1").main.vip = 0;
    Packet_SignInLuxury.ask(life, {}, [&] { done(); });
    settle();
    EXPECT_EQ(called, 4) << "the luxury sign-in needs a VIP level";
}

TEST_F(Daily, ReachingAVipLevelByToppingUpUnlocksItsGift) {
    MainDataRecord& main = server->lord("liubei1").main;
    main.vip = 5;
    main.VIPExp = 1000;
    enter();
    EXPECT_EQ(server_mainDB->vip, 5);
    holdings.changes();
    Packet_RechargeVIP.ask(life, {4}, [&] { done(); }); // adds 1280 VIP experience to his 1000
    settle();
    EXPECT_EQ(holdings.changes(), "元宝+2560");
    Packet_VIPReward.ask(life, {6}, [&] { done(); });
    Packet_VIPReward.ask(life, {6}, [&] { done(); });
    Packet_VIPReward.ask(life, {7}, [&] { done(); });
    Packet_VIPRewardStatus.ask(life, {});
    settle();
    EXPECT_EQ(called, 2);
    EXPECT_EQ(server_mainDB->vip, 6);
    EXPECT_EQ(server_VIPRewardStatusDB->at(5), Gift::Taken);
    EXPECT_EQ(server_VIPRewardStatusDB->at(4), Gift::Ready);
    EXPECT_EQ(
        std::vector(screens.said.end() - 2, screens.said.end()), (std::vector<std::string>{"1076", "1010"}));
}

TEST_F(Daily, EachMonthCardBringsThirtyDailyRewards) {
    enter();
    for (int card : {5, 6}) Packet_RechargeVIP.ask(life, {card}), settle();
    holdings.changes();
    for (int day = 1; day <= 40; ++day) {
        for (int mission : {1, 2}) {
            Packet_GetReceiveMissionNormalData.ask(life, {Mission_Daily, mission}, [&](int) { done(); });
            settle();
        }
        clock.set(clock.now() + aDay);
        settle();
    }
    EXPECT_EQ(called, 60);
    EXPECT_EQ(holdings.changes(), fmt::format("元宝+{}", 30 * (30 + 50)));
}

TEST_F(Daily, AHigherVipLevelAllowsBuyingMoreAttempts) {
    Player& lord = server->lord("liubei1");
    lord.main.vip = lord.main.VIPExp = 0;
    clock.set(clock.now() + aDay);
    enter();
    EXPECT_EQ(server_fubenDB->GetNormalFubenCanBuySurPlusTimes(SceneId(10100), PointIndex(3)), 1);
    EXPECT_EQ(server_mainDB->VipBiWu, 1) << "a lord without VIP may buy once a day too";
    Packet_RechargeVIP.ask(life, {4});
    settle();
    EXPECT_EQ(server_fubenDB->GetNormalFubenCanBuySurPlusTimes(SceneId(10100), PointIndex(3)), 3);
    EXPECT_EQ(server_mainDB->VipBiWu, 3); // he has reached VIP 5
}

TEST_F(Daily, WritingToTheWorldChatUsesAFreeLineAndStartsAPause) {
    enter();
    Count pause = 0;
    life.keep(chatPause.listen([&](Count seconds) { pause = seconds; }));
    Count free = server_mainDB->ChatNum;
    Packet_GetChatInfo.askQuietly(life, {E_CHAT_WORLD, "", "天下大势"}, [&] { done(); });
    Packet_GetChatInfo.askQuietly(life, {E_CHAT_WORLD, "", "分久必合"}, [&] { called += 10; });
    settle();
    EXPECT_EQ(server_ChatDB->ChatMsg, "天下大势");
    EXPECT_EQ(server_mainDB->ChatNum, free - 1);
    EXPECT_EQ(pause, 10);
    Packet_GetGamerInfo.ask(life, {server_ChatDB->SenderID}, [&] { done(); });
    settle();
    EXPECT_EQ(server_GamerInfoDB->name, server_mainDB->name);
}

TEST_F(Daily, NameAndPortraitCanBeChanged) {
    enter();
    holdings.changes();
    Packet_ChangeName.ask(life, {"刘玄德"}, [&] { done(); });
    Packet_ChangeName.ask(life, {"玄 德"});  // refused: names have no spaces
    Packet_ChangeName.ask(life, {"刘玄德"}); // refused: this is already his name
    Packet_SaveModel.ask(life, {GeneralId(6013), ImageId(142)}, [&] { done(); });
    settle();
    EXPECT_EQ(holdings.changes(), "");
    EXPECT_EQ(server_mainDB->name, "刘玄德");
    EXPECT_EQ(server_mainDB->nHeadID, ImageId(142));
}

TEST_F(Daily, TheKingdomCanBeChangedOnlyOnMondays) {
    enter();
    holdings.changes();
    Packet_TreasonCountry.ask(life, {2}); // refused: this is his own kingdom
    Packet_TreasonCountry.ask(life, {3}, [&] { done(); });
    settle();
    clock.set(clock.now() + 86400); // on Tuesdays it is refused
    Packet_TreasonCountry.ask(life, {1});
    settle();
    EXPECT_EQ(screens.said, (std::vector<std::string>{"1487", "1434"}));
    EXPECT_EQ(server_mainDB->nCountry, 3);
    EXPECT_EQ(holdings.changes(), "元宝-500");
}
