// Topping up: how the VIP bar rises level by level, both ways of paying, the gifts of the VIP levels, and the
// return to the screen from which the player came.
#include <gmock/gmock.h>

#include "game/Network/packet/vip.h"

#include <fmt/format.h>

#include "game/Common/StackScene.h"
#include "game/Common/home.h"
#include "game/Main/ChargeVIP/ChargeVIPData.h"
#include "game/Main/ChargeVIP/ChargeVIPLogic.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/ChargeVIP/doors.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Item/doors.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/dungeon.h"
#include "tests/game.h"

namespace vip {

using testing::ElementsAre;

static std::string describe(const BarStep& step) {
    return fmt::format("{}: {}/{} {} to {:.2f} in {:.2f}", step.level, step.cur, step.need,
                       step.top ? "top" : step.yuan(), step.fill, step.seconds);
}
static std::vector<std::string> describe(const std::vector<BarStep>& steps) {
    std::vector<std::string> lines;
    for (const BarStep& step : steps) lines.push_back(describe(step));
    return lines;
}

TEST(VipRules, TheBarShowsExperienceAndRisesLevelByLevel) {
    EXPECT_EQ(describe(progressOf(0, 25)), "0: 25/30 0.5 to 0.83 in 0.00");
    EXPECT_EQ(describe(progressOf(3, 250)), "3: 40/240 20 to 0.17 in 0.00");
    EXPECT_EQ(describe(progressOf(2, 80)), "2: 0/120 12 to 0.00 in 0.00");
    EXPECT_EQ(describe(progressOf(13, experienceOf(13) + 7)), "13: 7/7 top to 1.00 in 0.00");

    EXPECT_THAT(describe(catchUp(1, 1, 80)), ElementsAre("1: 50/60 1 to 0.83 in 0.33"));
    EXPECT_THAT(describe(catchUp(2, 4, 500)),
                ElementsAre("2: 410/120 6 to 1.00 in 1.00", "3: 290/240 12 to 1.00 in 1.00",
                            "4: 50/480 43 to 0.10 in 1.00"));
    EXPECT_THAT(describe(catchUp(12, 13, experienceOf(13))),
                ElementsAre("12: 61440/61440 top to 1.00 in 1.00", "13: 122880/122880 top to 1.00 in 1.00"));
    EXPECT_THAT(describe(catchUp(13, 13, experienceOf(13) + 61440)),
                ElementsAre("13: 61440/122880 top to 0.50 in 1.00"));
    EXPECT_EQ(catchUp(-9, 2'000'000'000, 0).size(), 14) << "values outside the table are limited";
}

TEST(VipRules, ChannelProductsMustMatchTheShownPrice) {
    ASSERT_EQ(GetReChargeData().size(), 6);
    for (ChargeRecord product : GetReChargeData()) {
        EXPECT_TRUE(sdkProductOf(product)) << product.Name;
        ++product.Price;
        EXPECT_FALSE(sdkProductOf(product)) << product.Name;
    }
}

TEST(VipRules, TheDaysLeftOfAMonthCardAreRoundedUp) {
    MainDataRecord lord;
    for (auto [seconds, days] : {std::pair{0, 0}, {1, 1}, {86400, 1}, {86401, 2}}) {
        lord.MonthCardA = seconds;
        EXPECT_EQ(cardDaysLeft(ChargeType::Dragon, lord), days);
        EXPECT_EQ(cardDaysLeft(ChargeType::Phoenix, lord), 0);
    }
}

struct Charge : Game {
    static constexpr auto fifty = "ListView_vipItem/1/Image_item1",
                          dragon = "ListView_vipItem/2/Image_item1_0";

    Player& open(int level, Count experience) {
        Player& lord = server.lord("liubei1");
        lord.main.vip = level;
        lord.main.VIPExp = experience;
        enter();
        tap("Button_Email");
        return lord;
    }
};

TEST_F(Charge, ToppingUpRaisesTheVipLevelInTheBarAndTheCity) {
    open(0, 0);
    EXPECT_EQ(text("Button_charge"), "特权");
    EXPECT_EQ(text("Label_amount"), "3");
    refuse(Packet_RechargeVIP, 0);
    tap(fifty);
    EXPECT_TRUE(says("充值没有成功"));
    pass(3);

    tap(fifty);
    EXPECT_THAT(toasts(), ElementsAre("购买成功"));
    EXPECT_EQ(text("Button_charge"), "领取");
    for (auto label : {"500/30", "470/60", "410/120", "290/240", "50/480"}) waitForText(label, 1.1);
    pass(1.1);
    EXPECT_EQ(text("Label_cueVip"), "4");
    EXPECT_NEAR(shown<engine::LoadingBar>("Image_43")->percent, 100. * 50 / 480, .01);

    tap(dragon);
    EXPECT_TRUE(says("每日在任务界面领取50元宝，剩余30天。"));
    EXPECT_FALSE(find(std::string(dragon) + "/Label_add"));
    tap(dragon);
    EXPECT_TRUE(says("剩余60天。"));
    stage.clock.set(stage.clock.now() + 86400);
    pass(2);
    EXPECT_TRUE(says("剩余59天。"));
    tap("Button_return");
    EXPECT_EQ(text("Label_vip"), "4");
    EXPECT_TRUE(find("Image_gift"));
}

TEST_F(Charge, EachLevelsGiftIsClaimedOnItsPage) {
    Count silver = open(2, 90).main.silver;
    tap("Button_charge");
    EXPECT_EQ(text("Label_title"), "VIP1等级特权");
    EXPECT_FALSE(find("Button_left"));
    tapQuickly("Image_37", 2); // claims only once
    EXPECT_FALSE(find("btn_confirm")) << "the opening animation plays first";
    waitFor("btn_confirm");
    tap("btn_confirm");
    EXPECT_EQ(server_mainDB->silver, silver + 12000);

    tapText("充值");
    tapText("领取");
    EXPECT_EQ(text("Label_title"), "VIP2等级特权");
    tap("Image_37");
    tap("Button_right");
    tap("btn_confirm"); // the rewards appear even after turning the page
    tap("Image_37");
    EXPECT_TRUE(says("VIP等级不足"));
    EXPECT_THAT(sent(Packet_VIPReward), ElementsAre("[1]", "[2]", "[3]"));
    for (int level = 3; level < highestLevel; ++level) tap("Button_right");
    EXPECT_FALSE(find("Button_right"));
}

TEST_F(Charge, ClosingTheTopUpReturnsToWhereItWasOpened) {
    open(13, experienceOf(13));
    EXPECT_FALSE(find("Label_chargeword") || find("Image_nextVip"));
    refuse(Packet_VIPRewardStatus, 0);
    expectFault("refused");
    tap("Button_return");
    EXPECT_TRUE(find("Image_left") && find("Button_Change")) << "even if the server refuses";

    bag::ShowItemList();
    pass(.1);
    for (From from : {From::Main, From::Tip}) {
        GoToVIPLayer(from);
        pass(.1);
        EXPECT_EQ(bool(openScreen(layerItemList_Tag)), from != From::Main);
        if (from != From::Main) tapWithoutEffect("Button_Change");
        auto asked = sent(Packet_VIPRewardStatus).size();
        tap("Button_return");
        EXPECT_EQ(sent(Packet_VIPRewardStatus).size() - asked, from == From::Main ? 1 : 0);
        tap("box_sp_bi");
    }
}

TEST_F(Charge, TheCityMarksGiftsAlsoAfterATopUpFromAnotherScreen) {
    MainDataRecord& lord = server.lord("liubei1").main;
    lord.vip = 0;
    lord.VIPExp = 0;
    enter();
    GoToVIPLayer(From::Tip);
    pass(.4);
    tap(fifty);
    tap("Button_return");
    EXPECT_TRUE(find("Image_gift"));

    GoToVIPLayer(From::Tip);
    pass(.4);
    tap("Button_charge");
    for (int level = 1; level <= 4; ++level) {
        if (level > 1) tap("Button_right");
        tap("Image_37");
        waitFor("btn_confirm");
        tap("btn_confirm");
    }
    tap("Button_return");
    EXPECT_FALSE(find("Image_gift")) << "all gifts are claimed";
}

TEST_F(Charge, ALogoutFromTheTopUpSendsNoRequest) {
    open(0, 0);
    tap(fifty);
    openLogin(); // the server would log a request without a valid login
}

TEST_F(Charge, ClosingTheTopUpReopensCharityAndMessHall) {
    Player& lord = server.lord("liubei1");
    lord.main.vip = 0;
    lord.main.VIPExp = 0;
    enter();
    legion::ShowCorpsScene();
    waitUntil([] { return !GetCurParent(); });
    pass(3);
    auto visitTopUp = [this](bool buys) {
        pass(.5);
        tap("Image_pink/Button_take");
        tapText("前往充值");
        EXPECT_FALSE(find("CorpsMessHall"));
        if (buys) tap(fifty);
        tap("VIPChargeLayer/Button_return");
        pass(.5);
        EXPECT_EQ(bool(find("Image_pink/Image_locked")), !buys);
    };
    legion::ShowCharity();
    visitTopUp(false);
    EXPECT_TRUE(find("Panel_donation"));
    tap("CorpsMessHall/Button_return");
    legion::ShowMessHall();
    visitTopUp(true);
    EXPECT_TRUE(find("Panel_meal"));
    tap("CorpsMessHall/Button_return");
    EXPECT_FALSE(find("CorpsMessHall") || find("VIPChargeLayer"));
}

TEST_F(Charge, ChannelPaymentsAreConfirmedAtAnyTime) {
    Player& lord = open(0, 0);
    session.data.g_SDK_Version = 1;
    server.hold();
    tapQuickly("ListView_vipItem/2/Image_item1");
    server.release();
    pass(.1);
    EXPECT_THAT(sent(Packet_RechargeVIP), ElementsAre());
    EXPECT_GT(lord.main.MonthCardB, 0);
    EXPECT_EQ(lord.main.VIPExp, 30) << "paid only once";
    EXPECT_THAT(toasts(), ElementsAre("购买成功"));
    pass(4);

    const Payment late{
        .price = "5",
        .productId = "1",
        .productName = {},
        .count = {},
        .player = lord.id.value,
        .lordName = {}};
    lord.pushBody(MS_C_RECHARGE, {0, 0});
    pass(.5);
    tap("Button_charge");
    server.paid(late);
    pass(2);
    EXPECT_EQ(text("LabelNum"), "50/60") << "also after a failed payment, with the privileges open";
    EXPECT_EQ(text("Button_charge"), "领取");
    tap("Button_right");
    EXPECT_FALSE(find("Figure_claim"));
    server.paid(late);
    pass(2);
    EXPECT_TRUE(find("Figure_claim")) << "the open page shows that its gift can be claimed now";

    tap("Button_return");
    server.paid(late);
    pass(.5);
    EXPECT_EQ(text("Label_vip"), "2");
}

// Buying extra attempts and unlocking features: every way in which the player can answer.

struct ExtraAttempts : Game {
    void offer(vip::CountOffer offer) {
        offer.openTopUp = [this] { ++topUps; };
        vip::offerCount(life, offer, [this] { ++bought; });
        pass(.4);
    }

    MainDataRecord& lord = server.lord("liubei1").main;
    int topUps = 0, bought = 0;
};

TEST_F(ExtraAttempts, CannotBeBoughtWithoutGold) {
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

TEST_F(ExtraAttempts, OfferTheTopUpWhenNoneAreLeft) {
    lord.vip = 5;
    enter();
    for (auto button : {"取消", "前往充值"}) {
        offer({.function = eVipFunction_12});
        EXPECT_TRUE(says("VIP达到7级，每日可购买2次"));
        tapText(button);
    }
    EXPECT_EQ(topUps, 1);

    offer({.function = eVipFunction_11}); // even the highest VIP level sells no more of these attempts
    EXPECT_TRUE(says("今日次数已全部用完"));
}

TEST_F(ExtraAttempts, LockedFeaturesNameTheLevelThatUnlocksThem) {
    lord.vip = 0, lord.level = 5;
    enter();
    offer({.function = eVipFunction_17, .purchasesLeft = 1, .gated = true});
    EXPECT_TRUE(says("VIP达到4级即可"));
    tapText("前往充值");
    EXPECT_EQ(topUps, 1);

    EXPECT_FALSE(vip::checkUnlocked(life, eVipFunction_7));
    pass(.4);
    EXPECT_TRUE(says("主将达到20级或VIP达到1级"));
    tapText("取消");
    EXPECT_EQ(topUps, 1);
}

} // namespace vip
