// Reading design tables: cells, holes and everything that is not there.
#include <gtest/gtest.h>

#include "game/serverDB/DataTable.h"

TEST(DataTable, AnswersByIdAndColumn) {
    DataTable coins("CionID\tName\tResID\tgo\r\n0\t道具\t-1\n9\t比武声望\t9\t7\nPaTa\ta\\nb\\\\\\t\t\t7");
    EXPECT_EQ(coins.getFieldByIdAndIndex(CoinId(9), "ResID"), "9");
    EXPECT_EQ(coins.number("9", "go"), 7);
    EXPECT_EQ(coins.number(0, "ResID"), -1);
    EXPECT_EQ(coins.getFieldByIdAndIndex("PaTa", "Name"), "a\nb\\\t");
    EXPECT_EQ(coins.number("PaTa", "ResID", 5), 5);

    for (auto [id, column] : {std::pair{"9", "CionID"}, {"9", "nothing"}, {"0", "go"}, {"99", "Name"}})
        EXPECT_EQ(coins.getFieldByIdAndIndex(id, column), "") << id << column;
    EXPECT_EQ(coins.getIndexByField("CionID"), 0u);
    EXPECT_EQ(coins.getIndexByField("Name"), 1u);
    EXPECT_EQ(coins.getDataById(99), nullptr);

    EXPECT_EQ(coins.getArrDataByField("go", 7), (std::vector<std::string_view>{"9", "PaTa"}));
    EXPECT_EQ(coins.getArrDataBy2Field("go", 7, "ResID", 9).size(), 1u);
    EXPECT_TRUE(coins.getArrDataByField("nothing", "").empty());

    DataTable scenes("SceneID\tScriptID\n15\t1\n", true);
    EXPECT_EQ(scenes.getFieldByIdAndIndex(15, "SceneID"), "15");
    EXPECT_EQ(scenes.getDataById(15)->front(), "15");
}
