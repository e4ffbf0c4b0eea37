// The main city: what its buildings and buttons open, how screens stack on it, and what it shows of the lord.
#include "game/Common/door.h"
#include "game/Common/home.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Rules/gate.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/shop.h"
#include "tests/game.h"

using namespace engine;

TEST(Gate, VipFunctionsFollowTheTable) {
    MainDataRecord lord;
    struct Case {
        int function, vip, cur_VIP, cur_Num, nextVIP, nextNum;
        bool most_Tap;
    };
    for (auto [function, vip, cur_VIP, cur_Num, nextVIP, nextNum, most_Tap] :
         {Case{18, 0, 1, 150, 1, 150, true}, Case{18, 2, 1, 150, 3, 200, true},
          Case{18, 9, 9, 350, 9, 350, true}, Case{18, 13, 9, 350, 13, 350, true},
          Case{15, 1, 2, 2, 2, 2, true}, Case{15, 7, 6, 4, 8, 5, true}, Case{15, 8, 8, 5, -1, -1, false},
          Case{14, 12, 11, 1, 13, 2, true}, Case{14, 13, 13, 2, -1, -1, false},
          Case{19, 13, -1, -1, -1, -1, false}}) {
        lord.vip = vip;
        auto info = CheckVIPFunction(function, lord);
        ASSERT_TRUE(info);
        EXPECT_EQ(std::tuple(info->cur_VIP, info->cur_Num, info->nextVIP, info->nextNum, info->most_Tap),
                  std::tuple(cur_VIP, cur_Num, nextVIP, nextNum, most_Tap))
            << function << " at VIP " << vip;
    }
    // Until the server has sent VIP_Limite, the first ten functions are unlocked.
    for (int function = 1; function <= 29; ++function)
        EXPECT_EQ(CheckVIPFunction(function, lord)->vipLimit, function <= 10) << function;
    lord.VIP_Limite = 1 << 26;
    EXPECT_TRUE(CheckVIPFunction(eVipFunction_27, lord)->vipLimit);
    EXPECT_FALSE(CheckVIPFunction(30, lord));
    auto attempt = CheckVIPFunction(eVipFunction_15, lord);
    EXPECT_EQ(attempt->name, "元宝");
    EXPECT_GT(attempt->NeedNum, 0);
}

namespace {

/// A minimal screen of a feature.
template <int kind>
struct Stub : Screen {
    Stub() : Screen("ItemListLayer") {
        onTap("btn_back_bi", [this] { remove(); });
        AddCoinBar(*this, EnumLayerType_Item);
        createMainBtnLayer(*this);
    }
};

struct City : Game {
    Vec board(int building) {
        auto& figure = *shown<Figure>(std::to_string(building));
        return figure.toStage()({0, building == 14017 ? -14.f : -20.f});
    }
    bool home() { return find("Image_left") && find("Button_Change"); }
    int bars() {
        int count = 0;
        for (auto& screen : stage.scene()->children())
            if (auto* bar = screen->child(layerCoinBar_Tag)) count += bar->visible;
        return count;
    }
};

} // namespace

TEST_F(City, EveryBuildingOpensItsFeature) {
    auto& lord = server.lord("liubei1").main;
    lord.nCorps = {};
    enter();
    server_ShopOpenDB.fill({.type = ShopType::Secret, .shop = ShopId(11), .open = 1});

    struct Case {
        int building;
        const char* feature;
        int tag;
    };
    auto& view = *shown<ScrollView>("ScrollView_22");
    for (auto [building, feature, tag] :
         {Case{14008, "酒馆", layerSmithy_Tag},
          {14009, "商店", layerMall_Tag},
          {14010, "签到", layerSignInLayer_Tag},
          {14011, "邮件", layerMail_Tag},
          {14012, "比武", layerCompetition_Tag},
          {14013, "军团", layerCorpsTag},
          {14014, "夺宝", layerDobk_Tag},
          {14015, "排行榜", layerRankListTag},
          {14016, "副本", lyaerActivityList_Tag},
          {14017, "通天塔", layerPataTag},
          {14019, "神秘商店", layerMall_Tag},
          {14018, "国战", layerCountryWarTag}}) {
        backToCity();
        view.scrollTo({0, 0});
        pass(.1);
        if (board(building).x > 1060) view.scrollTo({100, 0});
        pass(.1);
        EXPECT_FALSE(openScreen(tag)) << feature;
        tap(board(building));
        if (tag == layerCountryWarTag) pass(1); // the war's loading screen may begin with a closing gate
        EXPECT_TRUE(openScreen(tag)) << feature;
    }
}

TEST_F(City, TheTownAndItsScreensFitWindowsOfAnyShape) {
    enter();
    for (Size window : {Size{1280, 800}, {1024, 768}, {1000, 950}}) {
        stage.resize(window);
        pass(.1);
        auto& beacon = *shown<Figure>("14018");
        EXPECT_LE(beacon.toStage().boundingBoxOf(beacon.area()).right(), stage.visibleArea().right())
            << window.width;
        tap(board(14018));
        pass(1);
        EXPECT_TRUE(openScreen(layerCountryWarTag)) << window.width;
        backToCity();
        tap("Button_Item");
        EXPECT_NEAR(TestStage::middle(*shown("btn_back_bi")).y, stage.visibleArea().top() - 32, 1)
            << "the top bar is at the edge of the window";
        backToCity();
    }

    shown<ScrollView>("ScrollView_22")->scrollTo({100, 0});
    pass(.1);
    stage.resize({1600, 700});
    Node& street = *stage.scene()->child(layerMainBack)->child(12000)->children().front();
    EXPECT_GE(street.toStage().boundingBoxOf(street.area()).right(), stage.visibleArea().right());
}

TEST_F(City, TheSecretShopCannotBeTappedAfterItCloses) {
    enter();
    server_ShopOpenDB.fill({.type = ShopType::Secret, .shop = ShopId(11), .open = 1});
    shown<ScrollView>("ScrollView_22")->scrollTo({100, 0});
    pass(.1);
    Vec wagon = board(14019);
    server_ShopOpenDB.fill({.type = ShopType::Secret, .shop = ShopId(11), .open = 0});
    tap(wagon);
    EXPECT_FALSE(openScreen(layerMall_Tag));
}

TEST_F(City, TouchesWithManyMovesOpenNothing) {
    enter();
    auto drag = [&](int from, int to, int moves) {
        Vec start = board(from), end = board(to);
        stage.press(start);
        for (int i = 1; i <= moves; ++i) stage.move(i % 2 ? end + Vec{0, 6} : end);
        stage.release(end);
        settle();
    };
    drag(14008, 14008, 5);
    EXPECT_FALSE(openScreen(layerSmithy_Tag));
    drag(14008, 14008, 4);
    EXPECT_TRUE(openScreen(layerSmithy_Tag));
    backToCity();
    drag(14008, 14011, 2); // the building under the released finger opens
    EXPECT_TRUE(openScreen(layerMail_Tag));
}

TEST_F(City, AFlickOpensNothing) {
    enter();
    Vec start = board(14011);
    stage.press(start);
    for (float way : {-100.f, -200.f}) stage.move(start + Vec{way, 0});
    ASSERT_LT(board(14011).x, start.x - 80);
    stage.release(board(14011));
    settle();
    EXPECT_FALSE(openScreen(layerMail_Tag));
}

TEST_F(City, LockedBuildingsShowTheirRequiredLevel) {
    server.lord("liubei1").main.level = 5;
    server.lord("liubei1").main.VIP_Limite = 0;
    enter();
    EXPECT_EQ(shown<Figure>("14017")->look(), Look::Grey);
    EXPECT_EQ(shown<Figure>("14012")->look(), Look::Grey);
    stage.press(board(14017));
    EXPECT_TRUE(says("通天塔将在主将18级时开启"));
    pass(.3);
    look("city-locked");
    stage.release(board(14017));
    tap(board(14012));
    EXPECT_TRUE(says("比武将在主将10级时开启"));
    EXPECT_TRUE(home());
}

TEST_F(City, ClosingAScreenReturnsToTheOneBelow) {
    enter();
    auto front = [&](int tag) { return stage.scene()->child(tag) != nullptr && bars() == 1 && !home(); };
    EXPECT_EQ(bars(), 1);
    PushUILayer<Stub<1>>(layerWujiangList_Tag);
    EXPECT_TRUE(front(layerWujiangList_Tag));
    tap("Button_Change"); // unfolds the ring, which is folded again when the screen returns
    PushUILayer<Stub<2>>(layerItemList_Tag);
    EXPECT_TRUE(front(layerItemList_Tag));
    tap("btn_back_bi");
    EXPECT_TRUE(openScreen(layerWujiangList_Tag)->child<MainBtnLayer>(500)->GetRootBtnState());
    PushUILayer<Stub<2>>(layerItemList_Tag);
    PushUILayer<Stub<1>>(layerWujiangList_Tag); // closes the covered screen of the same class
    EXPECT_TRUE(front(layerWujiangList_Tag));
    tap("Button_Change");
    pass(.5);
    tap("Button_Wujiang"); // already open: only the ring folds
    EXPECT_TRUE(front(layerWujiangList_Tag));
    EXPECT_TRUE(openScreen(layerWujiangList_Tag)->child<MainBtnLayer>(500)->GetRootBtnState());

    tap("btn_back_bi");
    EXPECT_TRUE(front(layerItemList_Tag));
    server.lord("liubei1").main.name = "玄德";
    server.lord("liubei1").pushChanges();
    pass(.1);
    tap("btn_back_bi");
    EXPECT_TRUE(home());
    EXPECT_EQ(bars(), 1);
    EXPECT_EQ(text("Image_left/Label_name"), "玄德") << "the lord's panel is up to date";
}

TEST_F(City, TheButtonRingOpensFourFeatures) {
    enter();
    for (auto [button, feature, tag] :
         {std::tuple{"Button_Fomation", "阵容", layerMatrix_Tag},
          {"Button_Wujiang", "武将", layerWujiangList_Tag},
          {"Button_Item", "背包", layerItemList_Tag},
          {"Button_Day", "任务", layerMissionNormal_tag}}) {
        tap(button);
        EXPECT_TRUE(openScreen(tag)) << feature;
        backToCity();
    }
    tap(shown("Image_Item_3")->toStage({0, -5})); // the caption is part of the button
    EXPECT_TRUE(openScreen(layerItemList_Tag));
}

TEST_F(City, AScreenThatFailsToBuildIsNotOpened) {
    expectFault("ItemListLayer has no nothing");
    enter();
    struct Broken : Screen {
        Broken() : Screen("ItemListLayer") { widget("nothing"); }
    };
    openDoor({.tag = layerMail_Tag, .make = makes<Broken>()});
    EXPECT_FALSE(openScreen(layerMail_Tag));
    EXPECT_TRUE(home());
}

TEST_F(City, TheCurrencyBarShowsTheLordsAmounts) {
    auto& lord = server.lord("liubei1").main;
    lord.level = 100;
    lord.exp = 1;
    lord.tili = 30, lord.max_tili = 120;
    lord.silver = 1'286'400;
    lord.BiWu_Prestige = 77;
    enter();
    EXPECT_EQ(text("label_amount2"), "1,286,400");
    EXPECT_EQ(text("label_amount4"), "30/120");
    AddCoinBar(*stage.scene(), EnumLayerType_Biwu);
    EXPECT_EQ(text("label_amount4"), "77");
    AddCoinBar(*stage.scene(), EnumLayerType_Pata);
    EXPECT_FALSE(openScreen(layerCoinBar_Tag)->find("img_icon_bg1")->visible);
    stage.scene()->removeChild(layerCoinBar_Tag);
    lord.silver -= 400;
    server.lord("liubei1").pushChanges();
    pass(.1);
    EXPECT_EQ(text("label_amount2"), "1,286,000") << "after a payment";

    tap("img_icon_bg1");
    EXPECT_TRUE(openScreen(layerTipsMessage_Tag));
    look("city-bubble");
    for (int taps = 0; taps < 2; ++taps) stage.tap(board(14008)), pass(.15); // only closes the tooltip
    pass(.4);
    EXPECT_FALSE(openScreen(layerTipsMessage_Tag));
    EXPECT_TRUE(home());
}

TEST_F(City, TheScrollPositionIsKeptWhenTheCityIsRebuilt) {
    enter();
    auto place = [&] { return shown<ScrollView>("ScrollView_22")->inner().position.x; };
    stage.drag({600, 300}, {300, 300});
    EXPECT_LT(place(), -200);
    float before = place(), post = board(14011).x, pagoda = board(14017).x;
    session.scenes.showCity(); // as after a reconnect to another server
    pass(.1);
    EXPECT_EQ(place(), before);
    EXPECT_EQ(board(14011).x, post);
    EXPECT_EQ(board(14017).x, pagoda);
    session.scenes.showLogin(false);
    enter();
    EXPECT_EQ(place(), 0);
}

TEST_F(City, RandomTouchesNeverBlockTheWayBackToTheCity) {
    enter();
    Dice chance(5);
    for (int round = 0; round < 20; ++round) {
        if (round % 2 && stage.scene() == HomeScene::host()) PushUILayer<Stub<1>>(layerWujiangList_Tag);
        touchRandomly(60, chance);
        EXPECT_LT(stage.scene()->children().size(), 100u); // closed screens leave no nodes behind
    }
    pass(1);
    while (stage.scene() != HomeScene::host()) stage.pop(); // a random tap may have started a battle
    backToCity();
    pass(.1);
    EXPECT_TRUE(home());
}
