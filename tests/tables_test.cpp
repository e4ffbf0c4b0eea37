// Reading design tables: cells, empty cells, missing rows and unknown columns.
#include <gmock/gmock.h>

#include "game/Rules/weekdays.h"
#include "game/serverDB/DataTable.h"
#include "tests/log.h"

using testing::ElementsAre;

struct Tables : testing::Test {
    DataTable coins{"coins",
                    "CionID\tName\tResID\tgo\tOdds\tPOS_1_1\tPOS_1_2\r\n"
                    "0\t道具\t-1\n"
                    "9\t比武声望\t9\t7\t0.25\t3|4||x\t8\n"
                    "PaTa\ta\\nb\\\\\\t\t\t7"};
    Log log;
};

TEST_F(Tables, CellsAreReadByColumnName) {
    TableRow fame = coins.getDataById(CoinId(9));
    EXPECT_EQ(fame.id<CoinId>(), CoinId(9));
    EXPECT_EQ(fame.text("CionID"), "9");
    EXPECT_EQ(fame.id<ImageId>("ResID"), ImageId(9));
    EXPECT_EQ(fame.fraction("Odds"), .25);
    EXPECT_EQ(fame.number("Odds", -1), -1);
    EXPECT_THAT(fame.texts({"POS_#_#", 1, 1}), ElementsAre("3", "4", "", "x"));
    EXPECT_THAT(fame.numbers("POS_1_1"), ElementsAre(3, 4, 0, 0));
    EXPECT_THAT(fame.numbersAcross("POS_1_#"), ElementsAre(0, 8));
    EXPECT_EQ(coins.getDataById(0).number("ResID"), -1);
    EXPECT_EQ(coins.getDataById("PaTa").text("Name"), "a\nb\\\t");
    EXPECT_EQ(log.text(), "");
}

TEST_F(Tables, EmptyCellsAndMissingRowsReadAsDefaults) {
    EXPECT_FALSE(coins.getDataById(99));
    for (TableRow row : {coins.getDataById("PaTa"), coins.getDataById(99), TableRow()}) {
        EXPECT_EQ(row.text("Odds"), "");
        EXPECT_EQ(row.number("ResID", 5), 5);
        EXPECT_EQ(row.fraction("Odds"), 0);
        EXPECT_THAT(row.numbers("POS_1_1"), ElementsAre());
    }
    EXPECT_EQ(log.text(), "");
}

TEST_F(Tables, RowsAreFoundByTheirValues) {
    EXPECT_THAT(coins.getArrDataByField("go", 7), ElementsAre(coins.rows()[1], coins.rows()[2]));
    EXPECT_EQ(coins.first("go", 7, "ResID", 9).key(), "9");
    EXPECT_FALSE(coins.first("go", 7, "ResID", 8));
    EXPECT_FALSE(coins.first("ResID", ""));
}

TEST_F(Tables, UnknownColumnsAreLoggedEvenForMissingRows) {
    EXPECT_EQ(coins.getDataById(9).number("Prize"), 0);
    coins.getDataById(99).numbersAcross("Para_#");
    EXPECT_FALSE(coins.first("Went", 7));
    EXPECT_THAT(
        log.lines, ElementsAre("the table coins has no column Prize", "the table coins has no column Para_1",
                               "the table coins has no column Went"));
}

TEST(Weekdays, AMaskHasOneBitPerDayFromMonday) {
    std::string open;
    for (int day = 0; day <= 8; ++day)
        if (CheckOpenWeekDay(106, day)) open += std::to_string(day);
    EXPECT_EQ(open, "2467");
}
