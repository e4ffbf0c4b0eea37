// The ranked contest: its rules, and its screen with real challenges and replays.
#include <gmock/gmock.h>

#include "game/Base/times.h"
#include "game/Main/Arena/CompetitionLogic.h"
#include "game/Main/Arena/doors.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/dungeon.h"
#include "game/serverDB/mail.h"
#include "server/answers.h"
#include "server/world/standing.h"
#include "tests/battles.h"

namespace contest {

using testing::Contains;
using testing::ElementsAre;
using testing::SizeIs;

TEST(ContestRules, RanksBelongToTheirBrackets) {
    for (auto [rank, row] : {std::pair{0, 0}, {10, 10}, {11, 11}, {10000, 28}, {10001, 29}, {50000, 29}})
        EXPECT_EQ(GetRankID(rank) ? GetRankID(rank).id() : 0, row) << rank;
}

TEST(ContestRules, TimesAreWrittenInMinutesAndSeconds) {
    for (auto [seconds, text] : {std::pair{-5, "0:00"}, {9, "0:09"}, {75, "1:15"}, {3600, "60:00"}})
        EXPECT_EQ(DealScenedsToStr(seconds), text);
}

TEST(ContestRules, VerticalNamesHaveOneCharacterPerLine) {
    EXPECT_EQ(GetStrChangeRow("é.云𠮷a"), "é\n .\n云\n𠮷\na");
    EXPECT_EQ(GetStrChangeRow(""), "");
}

TEST(ContestRules, RefusalReasonsAreCheckedInOrder) {
    EXPECT_EQ(textOf(checkChallenge(1, 0, false)), "挑战CD中");
    EXPECT_EQ(textOf(checkChallenge(0, 0, false)), "挑战次数不足");
    EXPECT_EQ(textOf(checkChallenge(0, 1, false)), "耐力不足");
    EXPECT_EQ(checkChallenge(0, 1, true), Refusal::None);
}

struct Arena : Game {
    static constexpr auto best = "Panel_1/btn_role_compete";
    Player& lord = server.lord("liubei1");
    Standing& standing = Standing::of(lord);

    void visit() {
        enter();
        ShowCompetition();
        pass(.1);
    }
};

TEST_F(Arena, AVictoryTakesTheRivalsRankAndCanBeWatchedAgain) {
    visit();
    EXPECT_TRUE(find("img_unranked"));
    for (const ContestOpponentRecord& rival : server_biwuDB->opponents)
        EXPECT_LE(rival.pLevel, 10) << "the contest opens at level 10";
    std::string rank = std::to_string(GetPlayerDataByIndex(1).pRank);
    EXPECT_EQ(text("Panel_1/Label_rank"), "排名：" + rank);

    tap(best);
    fightToTheEnd(*this);
    EXPECT_TRUE(says("比武排名升至第" + rank + "名"));
    EXPECT_EQ(text("Label_ranked"), rank);
    EXPECT_EQ(text("Label_num_history"), rank);
    EXPECT_EQ(text("Label_times_num"), "9/10");
    EXPECT_NE(text("Panel_1/Label_rank"), "排名：" + rank);
    tap(best);
    EXPECT_THAT(toasts(), Contains("挑战CD中"));

    tap("btn_mid_record");
    EXPECT_EQ(text("Label_change"), "+" + std::to_string(10500 - standing.rank));
    tap("btn_shared");
    tap("btn_2");
    tap("btn_s");
    tap("btn_close");
    tap("btn_record");
    waitFor("Button_next_level", 300);
    EXPECT_FALSE(find("Image_Coin_1")) << "the rewards are only given once";
    fightToTheEnd(*this);
    EXPECT_TRUE(find("CompeteLayer_Record"));
    EXPECT_FALSE(says("比武排名升至"));
    EXPECT_THAT(sent(Packet_GetPvpInfo), SizeIs(1));

    auto mails = server_mailDB->size();
    stage.clock.set(stage.clock.now() + 3 * aDay);
    pass(5);
    ASSERT_EQ(server_mailDB->size(), mails + 3) << "the daily rewards";
    for (int day = 2; day <= 4; ++day, ++mails) {
        EXPECT_EQ(stage.clock.date(server_mailDB->at(mails).Time).day, day);
        EXPECT_TRUE(server_mailDB->at(mails).hasReward);
    }
    stage.clock.set(stage.clock.now() + 30 * aDay);
    pass(5);
    EXPECT_EQ(server_mailDB->size(), mails + 7);
}

TEST_F(Arena, ADefeatUsesUpAChallengeButKeepsTheRank) {
    standing.rank = 20;
    visit();
    tap(best);
    fightToTheEnd(*this);
    EXPECT_FALSE(says("比武排名升至"));
    EXPECT_EQ(text("Label_ranked"), "20");
    EXPECT_EQ(text("Label_times_num"), "9/10");
    tap(best);
    EXPECT_THAT(toasts(), Contains("挑战CD中"));

    tap("btn_mid_record");
    EXPECT_FALSE(server_pvpRecordDB->at(0).nResult);
    EXPECT_EQ(text("Label_change"), "0");
    EXPECT_FALSE(find("img_up"));
}

TEST_F(Arena, ARefusedChallengeCostsNothing) {
    visit();
    refuse(Packet_GetPvpInfo, 987654);
    tap(best);
    EXPECT_THAT(toasts(), ElementsAre("服务器数据错误"));
    EXPECT_EQ(text("Label_times_num"), "10/10");
    EXPECT_EQ(text("Label_time_cd"), "0:00");
    tapWithoutEffect("Panel_CD");
    tapWithoutEffect("Panel_Times");
}

TEST_F(Arena, TheCoolDownContinuesWhileTheShopIsOpen) {
    enter();
    standing.pauseUntil = stage.clock.now() + 75;
    ShowCompetition();
    pass(.1);
    EXPECT_EQ(text("Label_time_cd"), "1:15");
    tap("btn_mid_image");
    pass(75);
    tap("ShopLayer/Button_Return");
    EXPECT_EQ(text("Label_time_cd"), "0:00");
    tapWithoutEffect("Panel_CD");
}

TEST_F(Arena, ACoolDownThatEndsBeforeTheLordPaysCostsNothing) {
    standing.pauseUntil = stage.clock.now() + 5;
    visit();
    tap("Panel_CD");
    pass(6);
    tapText("确定");
    EXPECT_TRUE(sent(Packet_BuyVIPNum).empty());
}

TEST_F(Arena, GoldClearsTheCoolDownAndBuysChallenges) {
    lord.main.BWTimes = 10;
    lord.main.VipBiWu = 1;
    standing.pauseUntil = stage.clock.now() + 600;
    visit();
    tap("Panel_CD");
    tapText("确定");
    EXPECT_EQ(text("Label_time_cd"), "0:00");
    EXPECT_EQ(standing.pauseUntil, 0);
    tap(best);
    EXPECT_THAT(toasts(), Contains("挑战次数不足"));
    EXPECT_TRUE(sent(Packet_GetPvpInfo).empty());

    tap("Panel_Times");
    tapText("确定");
    EXPECT_EQ(text("Label_times_num"), "10/10");
    EXPECT_THAT(sent(Packet_BuyVIPNum), ElementsAre("[19]", "[15]"));
    tap(best);
    awaitField(*this);
}

TEST_F(Arena, RivalsWithUnknownGeneralsAreShownWithoutThem) {
    standing.rank = lastRanked;
    visit();
    EXPECT_EQ(text("Label_ranked"), "10000");
    Contest strange{1, lastRanked + 1, 0, {}};
    strange.opponents.push_back({PlayerId(5), "乙", 3, GeneralId(424242), 130, 9, {}});
    strange.opponents.push_back({PlayerId(6), "甲", 4, GeneralId(6002), 95, 9, {}});
    for (int general : {6002, 0, 424242, 7001})
        strange.opponents[1].formation.push_back({GeneralId(general)});
    server.refuseWith(Packet_GetCompetitionData, replyFields(strange).body);
    tap("btn_change");
    EXPECT_EQ(text("Panel_1/Label_rank"), "排名：95");
    EXPECT_EQ(text("Panel_2/Label_rank"), "排名：130");
    EXPECT_FALSE(find("Panel_3"));

    tap("Panel_1/Panel_figure");
    EXPECT_TRUE(find("img_general_2"));
    EXPECT_FALSE(find("img_general_3"));
    tap("btn_close");
    tap("btn_mid_info");
    EXPECT_EQ(text("Panel_11/Label_rank"), "10001");
    EXPECT_EQ(text("Label_title"), "江湖未入");
}

} // namespace contest
