// The tavern: prices and cards without UI, and draws in the running game.
#include <gmock/gmock.h>

#include "game/Common/finger.h"
#include "game/Common/screen.h"
#include "game/Common/tutorial.h"
#include "game/Main/LuckyDraw/LuckyDrawLogic.h"
#include "game/Main/LuckyDraw/doors.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/luckydraw.h"
#include "server/answers.h"
#include "tests/game.h"

namespace tavern {

using engine::Vec;
using testing::Contains;
using testing::ElementsAre;

TEST(TavernRules, PricesDependOnTheLevelAndTenDrawsAreCheaper) {
    for (auto [level, row] : {std::pair{1, 1}, {15, 1}, {16, 2}, {100, 7}}) {
        EXPECT_EQ(GetPubIndex(PubType::Sliver, level), row);
        EXPECT_EQ(GetPubIndex(PubType::Gold, level), row + 7);
    }
    MainDataRecord lord;
    lord.silver = 17820;
    lord.gold = 1781;
    EXPECT_EQ(GetConsumeResult(PubType::Sliver, tenDraws, lord).price, 17820);
    EXPECT_TRUE(GetConsumeResult(PubType::Sliver, tenDraws, lord).enough);
    EXPECT_FALSE(GetConsumeResult(PubType::Gold, tenDraws, lord).enough);
    EXPECT_TRUE(GetConsumeResult(PubType::Gold, oneDraw, lord).enough);
}

TEST(TavernRules, EachItemHasACardAndTheBaseRewardComesLast) {
    const ItemId base(209), herb(226);
    const ItemAmount one{herb, 1}, all{base, 50};
    EXPECT_THAT(cardsOf({base, {all, {herb, 3}, {ItemId(227), -4}}}), ElementsAre(one, one, one, all));
    auto flood = cardsOf({base, {{herb, 1'000'000'000'000}, all}});
    EXPECT_EQ(flood.size(), mostCards);
    EXPECT_EQ(flood.back(), all);

    EXPECT_FALSE(generalOn(herb));
    EXPECT_EQ(generalOn(ItemId(6001)), GeneralId(6001));
    EXPECT_EQ(plateText("护法·青龙"), "青\n龙");
}

TEST(TavernRules, CardsAreArrangedInRowsWithinTheTable) {
    const std::tuple<int, int, Vec> cases[] = {
        {1, 1, {0, 372}},   {1, 2, {0, 372}},    {2, 2, {0, 272}},     {1, 3, {-60, 372}}, {3, 4, {120, 372}},
        {4, 5, {120, 372}}, {6, 7, {-240, 272}}, {10, 11, {240, 272}}, {11, 11, {0, 172}}};
    for (auto [number, count, place] : cases)
        EXPECT_EQ(placeOf(number, count).place, place) << number << '/' << count;
    for (int count = 1; count <= mostCards; ++count)
        for (int number = 1; number <= count; ++number) {
            Vec place = placeOf(number, count).place;
            ASSERT_TRUE(std::abs(place.x) < 540 && place.y > 110) << number << '/' << count;
        }
}

struct Tavern : Game {
    MainDataRecord& lord = server.lord("liubei1").main;

    void visit() {
        enter();
        tap("14008");
    }
    /// Taps away each general that the draw presents, until all cards are shown.
    void watch() {
        while (!find("Panel_Btns")) {
            waitUntil([this] { return find("Panel_Btns") || find("Panel_Show"); });
            if (find("Panel_Show")) tap(find("BtnOk") ? "BtnOk" : "Panel_Ground");
        }
    }
};

TEST_F(Tavern, DrawsCostSilverOnceTheFreeOnesAreUsedUp) {
    lord.nLuckydrawNum_Sliver = 2;
    lord.silver = 1980;
    visit();
    EXPECT_EQ(text("Label_SliverFreeTimes"), "免费次数：2");
    EXPECT_EQ(text("Label_SliverTenCost"), "17820");
    tap("Button_Sliver_Ten");
    EXPECT_TRUE(says("银币不足"));

    tap("Button_Sliver_One");
    EXPECT_FALSE(find("Button_Back"));
    watch();
    EXPECT_EQ(text("Button_BuyTen"), "免费");
    EXPECT_EQ(text("Label_FreeTimes"), "免费次数:1");
    EXPECT_FALSE(find("Image_NumBg"));
    tap("Button_BuyTen");
    EXPECT_FALSE(find("Item_1") || find("Panel_Btns")) << "the door animation plays first again";
    watch();
    EXPECT_EQ(text("Button_BuyTen"), "买一次");
    EXPECT_EQ(text("Label_Cost"), "1980");

    refuse(Packet_LuckyDraw, 1004);
    tap("Button_BuyTen");
    EXPECT_TRUE(find("Item_1"));
    tap("Button_BuyTen");
    watch();
    EXPECT_EQ(lord.silver, 0);
    tap("Button_Confirm");
    EXPECT_EQ(text("Button_Sliver_One"), "买一次");
    EXPECT_TRUE(text("Label_SliverFreeTimes").starts_with("免费倒计时：14:59:"));
    tap("Button_Back");
    EXPECT_TRUE(find("Image_left"));
}

TEST_F(Tavern, TheCountdownStopsAtOneSecondUntilTheServerGrantsAFreeDraw) {
    visit();
    server_mainDB.update([](MainDataRecord& own) { own.nLuckydrawNum_Gold = 0, own.nCountDown_Gold = 5; });
    pass(2.1);
    server_mainDB.update([](MainDataRecord& own) { ++own.tili; });
    EXPECT_EQ(text("Label_GoldFreeTimes"), "免费倒计时：00:00:03");
    pass(9);
    EXPECT_EQ(text("Label_GoldFreeTimes"), "免费倒计时：00:00:01");
    server_mainDB.update([](MainDataRecord& own) { own.nLuckydrawNum_Gold = 1; });
    EXPECT_EQ(text("Label_GoldFreeTimes"), "免费次数：1");
    EXPECT_EQ(text("Button_Gold_One"), "免费");
}

TEST_F(Tavern, TheCountdownContinuesWhileTheTavernIsClosed) {
    server.lord("liubei1").main.nLuckydrawNum_Gold = 0;
    enter();
    stage.clock.set(stage.clock.now() + 3600);
    pass(2);
    ShowLuckyDraw();
    pass(.1);
    EXPECT_EQ(text("Label_GoldFreeTimes"), "免费倒计时：14:00:00") << "an hour less than at the login";
}

TEST_F(Tavern, EachRevealedGeneralWaitsForATap) {
    visit();
    const ItemId owned(6001), guardian(7004), base(208);
    server.refuseWith(
        Packet_LuckyDraw,
        replyFields(LuckyDraw{base, {{base, 10}, {owned, 1}, {guardian, 2}, {ItemId(226), 7}}}).body);
    tap("Button_Gold_Ten");
    waitForText("已拥有此英雄，为你转换成将魂25个");
    pass(5);
    EXPECT_FALSE(find("Item_2") || find("BtnOk"));
    tap(Vec{100, 100});

    for (int twice = 0; twice < 2; ++twice) {
        waitFor("BtnOk");
        tap(Vec{100, 100});
        EXPECT_FALSE(says("已拥有"));
        tap("BtnOk");
    }
    waitFor("Panel_Btns");
    EXPECT_EQ(shown("Item_10")->position, (Vec{810, 272}));
    EXPECT_THAT(texts("Item_10"), Contains("x1"));
    EXPECT_THAT(texts("Item_11"), Contains("x10"));
    EXPECT_EQ(text("Button_BuyTen"), "再买十次");
}

TEST_F(Tavern, ImpatientTapsDuringADrawNeitherDrawAgainNorCloseIt) {
    visit();
    const ItemId base(208);
    std::size_t draws = 0;
    for (auto [begin, again] :
         {std::pair{"Button_Gold_Ten", Vec{434, 58}}, {"Button_BuyTen", Vec{706, 58}}}) {
        server.refuseWith(Packet_LuckyDraw, replyFields(LuckyDraw{base, {{base, 10}}}).body);
        tap(begin);
        while (!find("Panel_Btns")) stage.tap(again), pass(.15);
        stage.tap(again);
        pass(.4);
        EXPECT_EQ(sent(Packet_LuckyDraw).size(), ++draws);
        EXPECT_TRUE(find("Panel_Btns"));
    }
}

TEST_F(Tavern, DrawingWithoutGoldOpensTheTopUpWhichReturnsToTheTavern) {
    lord.gold = 0;
    visit();
    ShowLuckyDraw(PubType::Gold);
    EXPECT_TRUE(GetGuildeAni());
    tap("Button_Gold_Ten");
    EXPECT_FALSE(GetGuildeAni());
    tapText("前往充值");
    EXPECT_THAT(sent(Packet_LuckyDraw), ElementsAre());
    EXPECT_TRUE(openScreen(layerSmithy_Tag));
    tap("ListView_vipItem/1/Image_item1_0");
    tap("Button_return");
    tap("Button_Gold_Ten");
    watch();
    EXPECT_EQ(lord.gold, 2 * 1280 - 1782);
}

TEST_F(Tavern, TheTutorialsDrawIsSentAsAReportAndGivesAGeneral) {
    lord.Guide = 0b1;
    session.data.OPEN_GUIDE = false;
    visit();
    PostPacket(life, Enum_NewGuide_Type_2);
    tap("Button_Sliver_One");
    EXPECT_THAT(sent(Packet_SetNewGuide), ElementsAre("[1,0,1]"));
    waitFor("Panel_Show");
    EXPECT_TRUE(find("BtnOk")) << "the lord did not have this general";
}

} // namespace tavern
