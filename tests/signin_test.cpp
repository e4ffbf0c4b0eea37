// The daily sign-in: the month's rewards, their VIP multiple, and both buttons.

#include <gmock/gmock.h>

#include "game/Base/times.h"
#include "game/Common/screen.h"
#include "game/Main/SignIn/SignInLogic.h"
#include "game/Main/SignIn/doors.h"
#include "tests/game.h"

namespace signin {

TEST_F(Game, SignInRewardsDependOnTheDayOfTheMonthAndVipLevel) {
    for (auto [year, month, days] : {std::tuple{2015, 4, 30}, {2015, 12, 31}, {2015, 2, 28}, {2016, 2, 29}}) {
        engine::Date date{year, month, 1};
        EXPECT_EQ(std::ssize(signin::GetMonthNum(date)), days);
        EXPECT_TRUE(signin::nextReward(date, days - 1, 0));
        EXPECT_FALSE(signin::nextReward(date, days, 0));
    }
    auto reward = [](int day, int vip) { return *signin::nextReward({2015, 4, day}, day - 1, vip); };
    EXPECT_EQ(reward(2, 4).coins.at(0).count, 2 * reward(2, 3).coins.at(0).count);
    EXPECT_EQ(reward(8, 5).items.at(0).count, 2 * reward(8, 4).items.at(0).count);
    EXPECT_EQ(signin::luxuryGains({{CoinId(2), {}, 5}, {CoinId(-1), ItemId(1), 7}}).coins,
              (std::vector<CoinAmount>{{CoinId(2), 5}, {CoinId(1), 7}}));
}

TEST_F(Game, DailyAndLuxurySignInCanBeClaimedOnce) {
    enter();
    signin::ShowSignIn();
    pass(.4);
    tap("ScrollView_luxury/0/Gift_2");
    EXPECT_EQ(text("Label_name"), "银币");
    EXPECT_EQ(text("Label_num"), "X20000");
    tap(engine::Vec{570, 320});
    Count gold = server_mainDB->gold;
    tap("Image_button"), tap("btn_confirm");
    EXPECT_EQ(server_mainDB->gold, gold + 50);
    EXPECT_TRUE(find("Label_lux") && !find("Image_button"));
    tap("Button_daliy"), tap("btn_confirm");
    EXPECT_EQ(text("Label_already"), "本月已经签到1天");
    EXPECT_TRUE(find("ScrollView_daily/0/Day_1/Image_Stamp") &&
                !find("ScrollView_daily/0/Day_2/Image_Stamp"));
    EXPECT_TRUE(find("Label_10") && !find("Button_daliy"));
}

TEST_F(Game, SigningInAfterMonthEndShowsTheFirstRewardOfTheNewMonth) {
    stage.clock.set(stage.clock.now() + 30 * aDay - 9 * anHour - 60); // the last minute of January 30
    enter();
    signin::ShowSignIn();
    pass(.4);
    tap("Button_daliy"), tap("btn_confirm"), tap("Button_return");
    stage.clock.set(stage.clock.now() + aDay + 1); // the client learns the new time only after midnight
    signin::ShowSignIn();
    pass(1);
    auto* calendar = shown<engine::ScrollView>("ScrollView_daily");
    calendar->scrollTo({0, 100});
    pass(120);
    EXPECT_EQ(calendar->percent().y, 0) << "it shows the first days of the new month";
    EXPECT_TRUE(find("ScrollView_daily/5") && !find("ScrollView_daily/6")) << "February has 29 days";
    Count gold = server_mainDB->gold;
    tap("Button_daliy");
    EXPECT_GT(server_mainDB->gold, gold);
    EXPECT_THAT(texts("GetGoodsLayer"), testing::Contains("元宝"));
}

TEST_F(Game, TheLuxurySignInOpensTheTopUpBelowItsVipLevel) {
    server.lord("liubei1").main.vip = 2;
    enter();
    signin::ShowSignIn();
    pass(.4);
    tapText("前往充值");
    EXPECT_TRUE(openScreen(layerVIPCharge_tag));
    EXPECT_FALSE(find("SignInLayer"));
}

} // namespace signin
