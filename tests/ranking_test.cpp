// The ranking lists: titles, the lord's own place, tabs, and the formations of others.
#include <gmock/gmock.h>

#include <set>

#include "engine/widget.h"
#include "game/Main/RankList/RankListLogic.h"
#include "game/Main/RankList/doors.h"
#include "game/Network/packet/rank.h"
#include "server/answers.h"
#include "server/world/others.h"
#include "server/world/standing.h"
#include "tests/game.h"

namespace ranking {

TEST_F(Game, RankingTitlesDependOnThePlace) {
    for (auto [place, title] :
         {std::pair{1, "三国第一高手"},
          {11, "独孤求败"},
          {20, "独孤求败"},
          {10000, "初入江湖"},
          {10001, "江湖未入"}})
        EXPECT_THAT(std::string(ranking::GetRankNameByData(place)), testing::EndsWith(title));
    EXPECT_EQ(ranking::GetRankNameByData(0), "");
}

TEST_F(Game, TheLordsRankByPowerIsOneMoreThanTheServerSends) {
    RankList list{0, {{.UserID = PlayerId(5)}}};
    EXPECT_EQ(ranking::ownRank(RANKING_LIST_FIGHT, list, PlayerId(5)), 1);
    EXPECT_EQ(ranking::ownRank(RANKING_LIST_FIGHT, list, PlayerId(6)), 0);
    EXPECT_EQ(ranking::ownRank(RANKING_LIST_FIGHT, {7, {}}, PlayerId(6)), 8);
    EXPECT_EQ(ranking::ownRank(RANKING_LIST_LEVEL, {7, {}}, PlayerId(6)), 7);
}

TEST_F(Game, TheRankingOpensWithRankZeroForALordWithoutARank) {
    enter();
    auto list = [](RANKING_LIST_TYPE type) { return reply(type, 0, std::vector<RankRecord>()).body; };
    server.refuseWith(Packet_GetRankData, list(RANKING_LIST_ATHLETICS));
    ranking::ShowRankList(RANKING_LIST_ATHLETICS);
    pass(.4);
    EXPECT_EQ(text("Label_Rank"), "0");
    EXPECT_FALSE(find("Image_NoRank"));
    server.refuseWith(Packet_GetRankData, list(RANKING_LIST_LEVEL));
    tap("Button_2");
    EXPECT_TRUE(find("Image_NoRank") && !find("Label_Rank"));
}

TEST_F(Game, ARankingRowShowsTheFormationOfItsLord) {
    Standing::of(server.lord("liubei1")).rank = 2; // he has taken the place of otherLord(2)
    enter();
    ranking::ShowRankList(RANKING_LIST_ATHLETICS);
    pass(.4);
    EXPECT_EQ(text("Label_Rank"), "2");
    for (auto [row, leader] : {std::pair{"1", GeneralId(80011)}, {"2", otherLord(3).generals[0]}}) {
        tap(std::string("ListView_Rank/") + row + "/Image_Click");
        EXPECT_TRUE(find("Position_1"));
        EXPECT_EQ(server_rankMatrixDB->at(0).FaceID, leader);
        tap(engine::Vec{570, 320});
    }
}

TEST_F(Game, OtherLordsHaveDifferentNames) {
    std::set<std::string> names;
    for (Count rank = 1; rank <= 2000; ++rank) names.insert(otherLord(rank).name);
    EXPECT_EQ(names.size(), 2000u);
    for (Count rank : {1, 500, 10'000}) EXPECT_EQ(lordNamed(otherLord(rank).name).rank, rank);
}

TEST_F(Game, ARefusedRankingCanBeRequestedAgain) {
    enter();
    ranking::ShowRankList(RANKING_LIST_ATHLETICS);
    pass(.4);
    refuse(Packet_GetRankData, 0);
    tap("Button_1");
    EXPECT_TRUE(shown<engine::CheckBox>("Button_3")->selected());
    tap("Button_1"), tap("Button_1"), tapWithoutEffect("Button_4");
    EXPECT_THAT(sent(Packet_GetRankData), testing::ElementsAre("[0]", "[2]", "[2]"));
    tap("ListView_Rank/0/Image_Click");
    EXPECT_TRUE(says("最强阵容战斗力：") && !find("Position_1"));
}

} // namespace ranking
