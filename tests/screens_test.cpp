// What all screens have in common: popups close with the screen that opened them, toasts survive a change of
// scene, and the tutorial and "go to" buttons work without code in the screen.
#include "game/Common/cells.h"
#include "game/Common/dialogs.h"
#include "game/Common/door.h"
#include "game/Common/finger.h"
#include "game/Common/home.h"
#include "game/Common/popup.h"
#include "game/Common/tutorial.h"
#include "game/Main/Arena/doors.h"
#include "game/Main/Chat/GamerInfoLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Main/Pata/doors.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mail.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/shop.h"
#include "game/serverDB/chat.h"
#include "tests/game.h"

using namespace engine;

namespace {

template <int kind>
struct Page : Screen {
    Page() : Screen("ItemListLayer") {
        onTap("btn_back_bi", [this] { remove(); });
    }
    using Screen::life;
};

struct Purchase : Popup {
    explicit Purchase(Life& opener) : Popup(opener, "PiLiangLayer", "Image_1", "Button_close") {
        onTap("Button_OK", [this] { Packet_GetItemList.ask(life, {}); });
    }
};

struct AnotherHome : HomeScene {
    AnotherHome() : HomeScene(Kind::Town) {}
    Node& GetControlUI() override { return *this; }
};

using Texts = std::vector<std::string>;
using Screens = Game;

} // namespace

TEST_F(Screens, PopupsCloseWithTheirScreen) {
    enter();
    auto never = [](auto...) { ADD_FAILURE() << "called back into a closed screen"; };
    const std::pair<const char*, std::function<void(Life&)>> cases[] = {
        {"Button_1", [&](Life& life) { confirm(life, TipId(1496), {20}, never); }},
        {"Button_2", [&](Life& life) { ShowCommonTips(life, TipId(201), {}, never); }},
        {"Button_Ok", [&](Life& life) { createOkTipLayer(life, "好", never); }},
        {"Button_OK", [&](Life& life) { createPiLiangLayer(life, {.item = ItemId(208)}, never); }},
        {"btn_confirm", [&](Life& life) { createGetGoods(life, {{{CoinId(1), 5}}, {}}, never); }},
        {"Image_PrivateChat",
         [&](Life& life) { chat::createGamerInfoLayer(life, {.face = ImageId(144)}, never); }},
        {"Button_OK", [&](Life& life) { showPopup<Purchase>(life, layerPropUse_Tag); }}};
    for (auto& [button, open] : cases) {
        auto* page = PushUILayer<Page<1>>(layerMall_Tag);
        open(page->life);
        pass(.5);
        Vec place = TestStage::middle(*shown(button));
        stage.press(place);
        page->remove(); // while the finger is down
        EXPECT_FALSE(find(button)) << button;
        stage.release(place);
        pass(.1);
        EXPECT_TRUE(find("Image_left")) << button;
    }
}

TEST_F(Screens, OnlyTheAgreeingButtonConfirms) {
    enter();
    // The button that declines is the first one in tips 403 and 1414, but the second one in tip 1496.
    for (int tip : {403, 1414, 1496}) {
        int agreed = 0;
        confirm(life, TipId(tip), {20, "元宝", 3}, [&] { ++agreed; });
        tapText(tip == 1414 ? "再想想" : "取消");
        EXPECT_EQ(agreed, 0) << tip;
        confirm(life, TipId(tip), {20, "元宝", 3}, [&] { ++agreed; });
        EXPECT_TRUE(says("20元宝")) << tip;
        tapText("确定");
        EXPECT_EQ(agreed, 1) << tip;
    }
}

TEST_F(Screens, APopupIsAboveItsOpenerAndBelowOverlayTipsAndRewards) {
    enter();
    auto* page = PushUILayer<Page<1>>(layerShopTag);
    showPopup<Purchase>(page->life, layerPropUse_Tag); // must be in front despite its lower tag
    ShowCommonTips(TipId(1023));
    pass(.5);
    EXPECT_EQ(stage.scene()->children().back()->name, "strip") << "the tip is in front";
    auto before = sent(Packet_GetItemList).size();
    server.hold();
    tap("Button_OK");
    tapWithoutEffect("Button_OK");
    server.release();
    pass(.1);
    EXPECT_EQ(sent(Packet_GetItemList).size(), before + 1);

    createGetGoods(page->life, {{{CoinId(1), 5}}, {}});
    pass(.5);
    tapWithoutEffect("Button_OK");
    tap("btn_confirm");

    PushUILayer<Page<2>>(layerItemList_Tag);
    EXPECT_FALSE(find("Button_OK"));
    tap("btn_back_bi");
    tap("Button_close");
    EXPECT_TRUE(openScreen(layerShopTag));
}

TEST_F(Screens, AScreenRemovedWhileCoveredDoesNotReappear) {
    enter();
    auto* below = PushUILayer<Page<1>>(layerMall_Tag);
    showPopup<Purchase>(below->life, layerPropUse_Tag);
    PushUILayer<Page<2>>(layerItemList_Tag);
    below->remove();
    EXPECT_TRUE(openScreen(layerItemList_Tag));
    tap("btn_back_bi");
    EXPECT_FALSE(openScreen(layerMall_Tag));
    EXPECT_FALSE(find("Button_OK"));
    EXPECT_TRUE(find("Image_left"));
}

TEST_F(Screens, OneTapTooManyHitsNothingElse) {
    enter();
    for (auto path : {"14009", "ListView_Items/3/Image_ShopItem_2"}) tap(path);
    tapQuickly("Button_OK"); // there are other goods behind this button
    EXPECT_EQ(sent(Packet_BuyItem).size(), 1u);
    tapQuickly("Button_Return");
    EXPECT_FALSE(find("UserSettingLayer")) << "the lord's portrait is at the same place";

    for (auto path : {"14011", "ListView_Mail/0/mail_Item"}) tap(path);
    tapQuickly("MailContent_Btn");
    EXPECT_EQ(sent(Packet_GetMailInfo).size(), 1u);
    tap("mailChild_Back");

    for (auto path : {"Button_Fomation", "Image_Equip_01"}) tap(path);
    tapQuickly("btn_wujianglist_back", 2);
    EXPECT_FALSE(find("MatrixLayer")) << "two taps close two screens";
}

TEST_F(Screens, OpeningALockedFeatureReturnsFalseAndSendsNothing) {
    auto& lord = server.lord("liubei1").main;
    lord.level = 5, lord.VIP_Limite = 0, lord.nCorps = {};
    enter();
    EXPECT_FALSE(contest::ShowCompetition());
    EXPECT_TRUE(says("比武将在主将10级时开启"));
    EXPECT_FALSE(tower::ShowPata());
    EXPECT_FALSE(legion::ShowCorpsScene());
    settle();
    EXPECT_EQ(sent(Packet_GetCompetitionData), Texts{});
    EXPECT_EQ(sent(Packet_CorpsGetInfo), Texts{});
}

TEST_F(Screens, TheWaitingOverlayFollowsToAPushedSceneAndBack) {
    enter();
    server.hold();
    Packet_GetItemList.ask(life, {});
    stage.push(std::make_unique<Scene>());
    showScreen<Page<1>>(layerMall_Tag);
    tapWithoutEffect("btn_back_bi");
    stage.pop();
    tapWithoutEffect("Button_Item");
    server.release();
    pass(.1);
    EXPECT_FALSE(openScreen(layerLoading_Tag));
}

TEST_F(Screens, AToastAtTheEndOfASceneIsShownOnTheNext) {
    enter();
    createTimeLayer("登陆失败，请重新登陆");
    session.scenes.showLogin(false);
    pass(.5);
    EXPECT_EQ(toasts(), Texts{"登陆失败，请重新登陆"});
    pass(2);
    EXPECT_EQ(toasts(), Texts{});
}

TEST_F(Screens, UsingAnItemShowsItsReward) {
    enter();
    ItemId pill(208);
    Packet_UseItem.ask(life, {server_itemDB->GetGird(pill), 1, pill});
    pass(.5);
    EXPECT_TRUE(says("恭喜您获得"));
    tap("Button_Ok");
}

TEST_F(Screens, LegionMissionRepliesRunTheCallbacksOfBothMessages) {
    enter();
    int own = 0, other = 0;
    Packet_GetNormalMissionData.ask(life, {Mission_Corps}, [&] { ++own; });
    pass(.1);
    Packet_GetReceiveMissionCorpsData.expect(life, [&] { ++other; });
    Packet_GetNormalMissionData.ask(life, {Mission_Corps});
    pass(.1);
    EXPECT_EQ(std::pair(own, other), std::pair(1, 1));
    EXPECT_FALSE(openScreen(layerLoading_Tag));
}

TEST_F(Screens, TheHomeSceneEnteredLastHostsTheScreens) {
    std::string entered;
    life.keep(homeEntered.listen([&](HomeScene& home, bool first) {
        entered +=
            fmt::format("{}{} ", home.kind == HomeScene::Kind::City ? "city" : "town", first ? "!" : "");
    }));
    enter();
    stage.push(std::make_unique<AnotherHome>());
    stage.push(std::make_unique<Scene>()); // another scene, such as a battle
    EXPECT_FALSE(GetCurParent());
    stage.pop();
    PushUILayer<Page<1>>(layerMall_Tag);
    backToCity();
    EXPECT_TRUE(GetCurParent());
    EXPECT_EQ(entered, "city! town! town city ");
}

TEST_F(Screens, TheFingerScrollsToARowThatIsFilledLater) {
    enter();
    auto* page = PushUILayer<Page<1>>(layerMall_Tag);
    auto& list = page->add<ListView>(Size{700, 300});
    list.position = {220, 150};
    CellList servers{list, "Server_list_item", {"img_item1", "img_item2"}};
    servers.fill(80, [](View cell, int place) { setSubject(cell.node(), ItemId(200 + place)); });
    pointAt(*page, pathOf(ItemId(251)));
    pass(1);
    look("finger");
    Node* cell = findShown(*stage.scene(), "ItemListLayer/#251");
    ASSERT_TRUE(cell && GetGuildeAni());
    EXPECT_TRUE(GetGuildeAni()->visible);
    EXPECT_LT((GetGuildeAni()->toStage(Vec()) - TestStage::middle(*cell)).length(), 1);
    Rect box = cell->toStage().boundingBoxOf(cell->area());
    EXPECT_GE(box.y, 149);
    EXPECT_LE(box.top(), 451);

    list.toStart();
    pass(.1);
    EXPECT_FALSE(GetGuildeAni()->visible);
    list.clear();
    pass(.1);
    EXPECT_FALSE(GetGuildeAni());
}

TEST_F(Screens, TheTutorialReplacesOneRequestWithItsReport) {
    server.lord("liubei1").main.Guide = 0b10000;
    enter();
    EXPECT_EQ(GetCurServerProcess(), Enum_NewGuide_Type_6);
    ItemId pill(208);
    Grid grid = server_itemDB->GetGird(pill);
    int answers = 0;
    PostPacket(life, Enum_NewGuide_Type_6);
    for (int time = 0; time < 2; ++time) {
        Packet_UseItem.ask(life, {grid, 1, pill}, [&] { ++answers; });
        pass(.1);
    }
    EXPECT_EQ(answers, 2);
    EXPECT_EQ(sent(Packet_UseItem).size(), 1u);
    EXPECT_EQ(GetCurServerProcess(), Enum_NewGuide_Type_7);

    PostPacket(life, Enum_NewGuide_Type_8);
    allowFault("refused");
    Packet_GetReceiveMissionNormalData.ask(life, {Mission_Daily, 3});
    pass(.1);
    EXPECT_EQ(sent(Packet_SetNewGuide), (Texts{fmt::format("[5,{},1,208]", grid.value), "[7,3]"}));
}
