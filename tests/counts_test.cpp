// The VIP gate, and attempts that are bought: each way in which the question may end.
#include "game/Main/ChargeVIP/counts.h"

#include "game/Network/packet/dungeon.h"
#include "tests/game.h"

struct Counts : Game {
    void offer(vip::CountOffer offer) {
        offer.leave = [this] { ++topUps; };
        vip::offerCount(life, offer, [this] { ++bought; });
        pass(.4);
    }

    MainDataRecord& lord = server.lord("liubei1").main;
    int topUps = 0, bought = 0;
};

TEST_F(Counts, AreBoughtWithGoldOrNotAtAll) {
    server.refuseWith(Packet_BuyVIPNum, {1, 12});
    enter();
    offer({.function = eVipFunction_12, .purchasesLeft = 2});
    EXPECT_TRUE(says("今日还可购买2次"));
    tapText("确定");
    EXPECT_EQ(bought, 1);

    lord.gold = 0;
    pass(1.5);
    offer({.function = eVipFunction_12, .purchasesLeft = 1});
    tapText("确定");
    EXPECT_TRUE(says("元宝不足"));
    offer({.function = eVipFunction_12, .purchasesLeft = 1, .tooPoor = ""});
    tapText("确定");
    EXPECT_EQ(topUps, 1);
    EXPECT_EQ(sent(Packet_BuyVIPNum).size(), 1u);
}

TEST_F(Counts, WithNoneLeftOnlyTheFirstButtonLeadsToTheTopUp) {
    lord.vip = 5;
    enter();
    for (auto button : {"取消", "前往充值"}) {
        offer({.function = eVipFunction_12});
        EXPECT_TRUE(says("VIP达到7级，每日可购买2次"));
        tapText(button);
    }
    EXPECT_EQ(topUps, 1);

    offer({.function = eVipFunction_11}); // no higher level buys more of these
    EXPECT_TRUE(says("今日次数已全部用完"));
}

TEST_F(Counts, TheGateNamesWhatOpensIt) {
    lord.vip = 0, lord.level = 5;
    enter();
    offer({.function = eVipFunction_17, .purchasesLeft = 1, .gated = true});
    EXPECT_TRUE(says("VIP达到4级即可"));
    tapText("前往充值");
    EXPECT_EQ(topUps, 1);

    EXPECT_FALSE(vip::openOrOffered(life, eVipFunction_7));
    pass(.4);
    EXPECT_TRUE(says("主将达到20级或VIP达到1级"));
}
