// Costs and rewards from the design tables, compared with what the lord owns.
#include <gtest/gtest.h>

#include "game/Rules/costs.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/matrix.h"

struct Lookups : testing::Test {
    ~Lookups() override { resetCaches(); }
};

TEST_F(Lookups, CostsAreComparedWithWhatTheLordOwns) {
    server_mainDB.edit().gold = 2;
    server_itemDB.edit().push_back({.Grid = Grid(1), .ItemID = ItemId(219), .Count = 1});
    auto costs = GetExpendData(ConsumeId(6)); // two stones and two gold
    ASSERT_EQ(costs.size(), 2u);
    EXPECT_EQ(costs[0].ItemId, ItemId(219));
    EXPECT_EQ(costs[0].Name, "洗炼石");
    EXPECT_EQ(costs[0].ItemNeedNum, 2);
    EXPECT_FALSE(costs[0].Enough());
    EXPECT_EQ(costs[1].ConsumeType, ConsumeType::Gold);
    EXPECT_TRUE(costs[1].Enough());

    EXPECT_FALSE(CheckBConsumeByID(ConsumeId(6)));
    server_itemDB.edit()[0].Count = 2;
    EXPECT_TRUE(CheckBConsumeByID(ConsumeId(6)));
    EXPECT_TRUE(CheckBConsumeByID(ConsumeId(0)));
    EXPECT_FALSE(CheckBConsumeByID(ConsumeId(987654)));
}

TEST_F(Lookups, SomeCostsRiseWithEachPurchase) {
    auto needed = [](Count done, Count step = 1) {
        return GetExpendData(ConsumeId(50), done, step).at(0).ItemNeedNum;
    };
    EXPECT_EQ(needed(0), 5);
    EXPECT_EQ(needed(3, 2), 25);
    EXPECT_EQ(needed(39), 200);
    EXPECT_EQ(needed(150), 200);
    EXPECT_TRUE(GetExpendData(ConsumeId(50), -1).empty());
}

TEST_F(Lookups, APieceOfEquipmentIsNeverItsOwnMaterial) {
    ItemId sword(3201);
    for (int grid : {1, 2, 3})
        server_equipDB.edit().push_back({.Grid = Grid(grid), .TempID = EquipId(sword.value)});
    server_equipDB.edit().push_back({.Grid = Grid(4), .TempID = EquipId(1011)});
    server_matrixDB.edit().push_back({.Grid = Position(1), .generalgrid = Grid(7), .equipgrid = {Grid(3)}});
    EXPECT_EQ(availableToPay(sword), 2);
    EXPECT_EQ(availableToPay(sword, Grid(1)), 1);
    EXPECT_EQ(availableToPay(sword, Grid(3)), 2) << "a worn piece does not count anyway";
    EXPECT_EQ(availableToPay(sword, Grid(4)), 2);
    EXPECT_EQ(availableToPay(ItemId(1011), Grid(4)), 0);
}

TEST(Prices, RiseUpToTheirLimit) {
    auto each = [](Count count, Count price, Count rise, Count highest) {
        Count total = 0;
        for (Count k = 0; k < count; ++k) total += std::min(price + rise * k, highest);
        return total;
    };
    for (Count count : {1, 2, 6, 7, 8, 30})
        for (Count rise : {2, 3, 12, 50})
            EXPECT_EQ(priceOf(count, 8, rise, 20), each(count, 8, rise, 20)) << count << ' ' << rise;
    EXPECT_EQ(priceOf(3, 25, 2, 20), 60);
    EXPECT_EQ(priceOf(3, 8), 24);
}

TEST(Rewards, KeepTheirOrderAndSkipEmptySlots) {
    Gains gains = GetRewardTable(RewardId(10));
    EXPECT_EQ(gains.coins, (std::vector<CoinAmount>{{CoinId(2), 100}, {CoinId(1), 10000}}));
    ASSERT_EQ(gains.items.size(), 3u);
    EXPECT_EQ(gains.items[2], (ItemAmount{ItemId(36015), 10}));
    EXPECT_EQ(GetBaseRewardTable(1).size(), 3u);
    EXPECT_TRUE(GetRewardTable(RewardId(-5)).items.empty());
}

TEST(Rewards, RandomDropsStayWithinTheirLimits) {
    engine::Dice dice{7};
    for (TableRow id : table("itemdrop").rows())
        for (int roll = 0; roll < 10; ++roll) {
            auto items = getItemTableByDropId(id.id(), dice);
            EXPECT_LE(Count(items.size()), id.number("high_limit")) << id.key();
            for (auto [item, count] : items)
                EXPECT_TRUE(count > 0 && table("item").getDataById(item)) << id.key() << ' ' << item.value;
        }
    EXPECT_EQ(getItemTableByDropId(5, dice).size(), 1u);
}
