// Messages of the game modes: campaign, tower, battles, sweeps, contest, rankings and plunder.
#include "game/Network/packet/arena.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/rank.h"
#include "game/serverDB/arena.h"
#include "tests/messages.h"

using Modes = Messages;

static std::optional<Count> stars(DungeonsType type, int scene, int point) {
    return server_fubenDB->GetPointStars(type, SceneId(scene), PointIndex(point));
}

TEST_F(Modes, EachDungeonTypeHasItsOwnProgressAndCallback) {
    std::string answered;
    for (auto type :
         {DungeonsType::Normal, DungeonsType::Elite, DungeonsType::Activity, DungeonsType::ClimbingTower})
        Packet_GetFuBenInfo.ask(
            life, {type}, [&](ReplyId, DungeonsType type) { answered += std::to_string(int(type)); });
    EXPECT_EQ(stars(DungeonsType::Normal, 10100, 1), std::nullopt);

    reply(MS_C_FUBENBTNINFO_RETURN, "[1,3,[[30100,2,[[3,0,0],[-1,0,0]]]]]");
    reply(MS_C_FUBENBTNINFO_RETURN, "[1,2,4,[[20100,[[2,0,1,0]]]]]");
    reply(MS_C_FUBENBTNINFO_RETURN, R"([1,1,[["10100",[[3,100,2,1],[-1,0,0,0]]]]])");
    EXPECT_TRUE(notes.overlay);
    reply(MS_C_FUBENBTNINFO_RETURN, "[1,5,7,8,1000,900,1100,1,0,[[50100,[[3,0,0,0],[1,0,0,0]]]]]");
    reply(MS_C_FUBENBTNINFO_RETURN, "[1,4,[]]");
    EXPECT_EQ(answered, "3215");
    EXPECT_FALSE(notes.overlay);

    EXPECT_EQ(stars(DungeonsType::Normal, 10100, 1), 3);
    EXPECT_EQ(stars(DungeonsType::Normal, 10100, 3), -1);
    EXPECT_EQ(stars(DungeonsType::Normal, 10200, 1), -1);
    EXPECT_EQ(stars(DungeonsType::ClimbingTower, 50100, 2), 1);
    EXPECT_EQ(server_fubenDB->EliteFightedTimes, 4);
    EXPECT_EQ(server_fubenDB->tower->SaoDangEndTime, 1100);
    EXPECT_EQ(server_fubenDB->GetPointLeftTimes(DungeonsType::Activity, SceneId(30100), PointIndex(9)), 2);
    EXPECT_EQ(server_fubenDB->GetActivityIdxBySceneId(SceneId(30100)), PointIndex(1));
    EXPECT_EQ(server_fubenDB->GetActivityIdxBySceneId(SceneId(30200)), PointIndex(0));

    reply(MS_C_UPDATE_FUBEN_BUY_COUNT, "[1,10100,1,3,0,0,5]");
    reply(MS_C_UPDATE_FUBEN_BUY_COUNT, "[1,10100,77,3,0,0,5]");
    EXPECT_EQ(server_fubenDB->GetNormalFubenCanBuySurPlusTimes(SceneId(10100), PointIndex(1)), 5);
    reply(MS_C_UPDATE_FUBEN_BUY_COUNT, "[0]");
    EXPECT_EQ(notes.said, "获取关卡失败");
}

TEST_F(Modes, APurchaseContainsItsPointOnlyIfItHasOne) {
    Packet_BuyVIPNum.ask(life, {11, SceneId(10100), PointIndex(3)});
    EXPECT_EQ(engine::Json(sent.back().body).serialized(), R"(["t0k3n",7,11,10100,3])");
    Packet_BuyVIPNum.ask(life, {15, {}, {}});
    EXPECT_EQ(engine::Json(sent.back().body).serialized(), R"(["t0k3n",7,15])");
}

TEST_F(Modes, ASweepAddsUpItsRewards) {
    reply(C_MS_BATTLEMOPUP_RETURN, "[1,1,0,[[[[[1,50]],[[5,2],[7,1]]],[[[5,3]],[],[[9,0]]]]]]");
    ASSERT_EQ(server_MopupDB->size(), 1u);
    EXPECT_EQ(server_MopupDB->front().items, (std::vector<ItemAmount>{{ItemId(5), 5}, {ItemId(7), 1}}));
    Packet_BattleMopUp.ask(
        life, {SceneId(10100), PointIndex(1), 10}, [&](int result) { called = 10 + result; });
    reply(C_MS_BATTLEMOPUP_RETURN, "[1,0,0,[]]");
    EXPECT_EQ(called, 10);
    EXPECT_EQ(server_MopupDB->size(), 1u);
}

TEST_F(Modes, BattleRepliesAndReplaysContainTheirFighters) {
    std::string values =
        "[0,1,6003,2,15,90.5,5000.5,\"200.5\",300,200,10,20,30,50,0,5,6,7,8,95,75,90,2,5,1,42,3,4,4321.5]";
    std::string skill = "[501,601,1,2,3,4,1.5,100,8,9,10,11,12,13,14]";
    std::string fighter =
        "[1,[77],6003," + values + ",[7,1.2,0.9,1,2,10,6,10,10],[" + skill + "," + skill + "," + skill + "]]";
    std::string team = "[" + fighter + ",[],[],[],[],[]]";

    Packet_BattleBegin.ask(life, {SceneId(10100), PointIndex(2)}, [&](const BattleBegin& battle) {
        EXPECT_EQ(battle.point, PointIndex(2));
        EXPECT_EQ(battle.drops[1][0].count, 4);
        EXPECT_EQ(battle.team[0].Serial, 77);
        EXPECT_EQ(battle.team[0].skills[2].Skill_paramete, 1.5);
        EXPECT_EQ(battle.team[0].Init_Lift, 5000.5);
        EXPECT_EQ(battle.team[0].Init_gongji, 200.5);
        EXPECT_EQ(battle.team[0].HitDis, 90.5);
        EXPECT_EQ(battle.team[0].curBlood, 4321.5);
        EXPECT_FALSE(battle.team[1].ItemID);
        ++called;
    });
    reply(MS_C_BATTLEBEGIN_RETURN, "[1,10100,2,99,[[],[[204,4]]]," + team + "]");
    EXPECT_EQ(called, 1);

    // A replay contains the complete reply to a challenge, as a string.
    std::string fight = "[1,1000,1,5," + team + "," + team + ",[0,[[17,99],[],[3]]],56]";
    auto check = [&](const ServerBattle& battle) {
        EXPECT_FALSE(battle.won());
        EXPECT_EQ(battle.rolls[0][1], 99);
        EXPECT_EQ(battle.reward, RewardId(56));
        EXPECT_EQ(battle.enemies[0].Lv, 42);
        ++called;
    };
    Packet_GetPvpInfo.ask(life, {SceneId(1000), PointIndex(1), PlayerId(9), 20}, check);
    reply(MS_C_PVPINFO_RETURN, fight);
    Packet_GetPerRecordData.ask(life, {"31"}, check);
    reply(MS_C_GET_PLAY_BACK, "[1," + engine::Json(fight).serialized() + "]");
    EXPECT_EQ(called, 3);

    int code = -1;
    Packet_GetPvpInfo.ask(
        life, {SceneId(1000), PointIndex(1), PlayerId(9), 20}, check, [&](int why) { code = why; });
    reply(MS_C_PVPINFO_RETURN, "[0,1010]");
    EXPECT_EQ(notes.said, "1010");
    EXPECT_EQ(code, 1010);
    for (std::string broken :
         {R"([1,"[0]"])", R"([1,"]"])", "[1]", R"([1,"[1,1000,1,5,[[],[]],[],[1,[]],56]"])"}) {
        notes.said = "";
        Packet_GetPerRecordData.ask(life, {"31"}, check);
        reply(MS_C_GET_PLAY_BACK, broken);
        EXPECT_EQ(notes.said, "服务器数据错误");
        EXPECT_FALSE(notes.overlay);
    }
    EXPECT_EQ(called, 3);
}

TEST_F(Modes, ContestFormationsAreReadInBothFormats) {
    reply(MS_C_TOURNAMENT_LIST, R"([1,5,9,3,60,[[8,"甲",30,6003,7,5000,[[6003],[0],6006,0,0,[7001]]]]])");
    EXPECT_EQ(server_biwuDB->CurrentRank, 9);
    EXPECT_EQ(server_biwuDB->EndTime, 60);
    const auto& generals = server_biwuDB->opponents.at(0).formation;
    ASSERT_EQ(generals.size(), 6u);
    EXPECT_EQ(generals[0].ItemID, GeneralId(6003));
    EXPECT_EQ(generals[2].ItemID, GeneralId(6006));
    EXPECT_EQ(generals[5].ItemID, GeneralId(7001));

    reply(MS_C_PLAY_BACK, R"([1,1,[[31,600,1,4,30,"乙"]]])");
    EXPECT_EQ(server_pvpRecordDB->at(0).nID, "31");
}

TEST_F(Modes, AnUnrequestedRankingIsIgnored) {
    std::string list = R"([1,2,14,[[8,141,30,5000,"甲","虎贲"]]])";
    reply(MS_C_RANKING_LIST, list);
    EXPECT_FALSE(server_rankDB);
    Packet_GetRankData.ask(life, {RANKING_LIST_FIGHT});
    reply(MS_C_RANKING_LIST, list);
    EXPECT_EQ(server_rankDB->Ranking, 14);
    EXPECT_EQ(server_rankDB->list.at(0).Corps, "虎贲");
}

TEST_F(Modes, ARaidWithoutResultIsAFailure) {
    EXPECT_EQ(server_dobkDB->boxExp, 3);
    reply(MS_C_OPEN_SNATCH, "[1,2,7,5,[[23199,1]],[[23300,4]]]");
    EXPECT_EQ(server_dobkDB->GetSPData(DOBK_TYPE_BW).at(0).count, 4);

    int refused = 0;
    for (std::string empty : {"[1,[]]", "[1]", "[1,[[1,0,1,0,0,[]]]]", "[0]"}) {
        Packet_GetDobkResult.ask(
            life, {DOBK_TYPE_SW, ItemId(23199), 1, PlayerId(3)}, [&] { ++called; }, [&](int) { ++refused; });
        reply(MS_C_SNATCH, empty);
        EXPECT_EQ(notes.said, "服务器数据错误");
    }
    EXPECT_EQ(refused, 4);
    EXPECT_EQ(called, 0);
    Packet_GetDobkResult.ask(life, {DOBK_TYPE_SW, ItemId(23199), 1, PlayerId(3)}, [&] { ++called; });
    reply(MS_C_SNATCH, "[1,[[1,0,4,0,1,[[204,1],[205,1],[206,1],[207,1],[208,1]]]]]");
    EXPECT_TRUE(server_dobkResultData->at(0).dobkWin);
    EXPECT_EQ(called, 1);
}
