// From starting the program to entering the city, as a new player does it.
#include "game/Login/LoadingNewLayer.h"
#include "game/Main/Wujiang/GeneralJobLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mail.h"
#include "game/serverDB/DataTable.h"
#include "tests/folder.h"
#include "tests/game.h"
#include "tests/updates.h"

using namespace engine;

using Loading = LoadingNewLayer;

TEST_F(Game, ALoadingScreenFinishesEvenIfAFileIsMissing) {
    enter();
    for (auto style : {Loading::TYPELOADING_BAR, Loading::TYPELOADING_NO_BAR, Loading::TYPELOADING_START}) {
        auto& loading = *showScreen<Loading>(layerLoading_Tag, style);
        int done = 0;
        loading.load({"town/login", "no/picture", "guanyu"}, [&] { ++done; });
        pass(.8);
        look("loading-" + std::to_string(int(style)));
        EXPECT_EQ(done, 0);
        pass(3);
        EXPECT_EQ(done, 1);
        loading.load({}, [&] { ++done; });
        pass(0);
        EXPECT_EQ(done, 2);
        loading.open();
    }
    EXPECT_FALSE(openScreen(layerLoading_Tag));
}

TEST_F(Game, OnlyTipsCanBeTappedAboveTheLoadingScreen) {
    enter();
    int touched = 0;
    auto& tutorial = stage.scene()->add(std::make_unique<Node>());
    tutorial.size = Stage::design;
    tutorial.touchable = true;
    tutorial.priority = ENUM_TOUCH_LEVEL_GUIDE;
    tutorial.onTouch = [&](const Touch&) { ++touched; };
    tap({570, 320});
    ASSERT_GT(std::exchange(touched, 0), 0);
    showScreen<Loading>(layerLoading_Tag, Loading::TYPELOADING_BAR);
    tap({570, 320});
    EXPECT_EQ(touched, 0);
    ShowCommonTips(TipId(1484));
    tap("Button_1");
    EXPECT_FALSE(find("Button_1"));
}

TEST_F(Game, TheGateAnimationClosesOnOneSceneAndOpensOnTheNext) {
    enter();
    Scene* city = stage.scene();
    Loading* gate = nullptr;
    Loading::changeScene(
        [&](std::unique_ptr<Loading> loading) {
            auto next = std::make_unique<Scene>();
            next->add(Layout::load("publish/Scene_shanpo.json"));
            gate = &next->add(std::move(loading), layerLoading_Tag, layerLoading_Tag);
            stage.push(std::move(next));
        },
        Loading::TYPELOADING_DOOR);
    pass(.25);
    look("gate-closing");
    EXPECT_FALSE(gate);
    pass(.5);
    ASSERT_TRUE(gate);
    EXPECT_NE(stage.scene(), city);
    look("gate-closed");
    gate->load({"town/login"}, [&] { gate->open(); });
    pass(2);
    look("gate-opening");
    pass(1);
    EXPECT_FALSE(openScreen(layerLoading_Tag));
}

TEST_F(Game, ANewPlayerRegistersChoosesAServerAndCreatesALord) {
    start();
    pass(.5);
    EXPECT_TRUE(openScreen(layerAuotoUpdate_Tag));
    pass(8.5);
    ASSERT_TRUE(says("桃园结义"));
    tap("img_bg_server");
    tap("103");
    EXPECT_EQ(session.data.g_nCurServerIndex, 3);

    tap("btn_account");
    tap("btn_register");
    EXPECT_FALSE(find("btn_close"));
    tapWithoutEffect("200"); // is covered by the screen that has opened
    EXPECT_FALSE(find<TextField>("200")->typing());
    type("50", "zhangfei");
    type("51", "changban");
    type("52", "changbanpo");
    tap("btn_enter_r");
    EXPECT_TRUE(says("两次"));
    type("52", "changban"); // type() presses Enter, which submits the form
    pass(1);
    ASSERT_TRUE(find("btn_choose_name"));

    // Go back, and log in again with the account that is stored now.
    tap("btn_back_role");
    pass(.5);
    EXPECT_FALSE(openScreen(layerQuestion_Tag));
    tap("btn_close_r");
    tap("btn_close");
    EXPECT_EQ(text("label_account"), "zhangfei");
    EXPECT_EQ(text("label_server"), "赤壁东风");
    tap("btn_enter_g");
    pass(1);

    stage.tap({470, 300}); // the woman in the background
    tap("btn_enter");      // too early: portrait and name still belong to the male lord
    pass(1);
    tap("btn_2");
    tap("img_c2");
    type("field_name", "张 飞");
    tap("btn_enter");
    EXPECT_TRUE(says("空格"));
    type("field_name", "张翼德");
    tap("btn_enter");
    pass(1);
    auto asked = Json::parse(sent(Packet_CreateCharacter).back())->list();
    ASSERT_EQ(asked.size(), 5u);
    EXPECT_EQ(asked[0].integer(), 2);
    EXPECT_EQ(asked[3].integer(), 0) << "the code of a name that was typed";
    EXPECT_EQ(stage.scenes(), 1);
    EXPECT_TRUE(find("14008"));
    EXPECT_EQ(server_mainDB->name, "张翼德");
    EXPECT_EQ(server_mainDB->nHeadID, ImageId(145));
    EXPECT_EQ(server_mainDB->nCountry, 2);
    EXPECT_EQ(generals::jobInUse(), GeneralId(81011)) << "women have jobs of their own";
}

TEST_F(Game, AnUnknownPlayerTypesHisAccountAfterTheGatewayRefusesHim) {
    openLogin();
    tap("btn_enter_g");
    EXPECT_EQ(sent(Packet_LoginGS), std::vector<std::string>{R"(["","",1])"});
    EXPECT_EQ(toasts(), std::vector<std::string>{"账号名错误"});
    tap("field_account");
    stage.typist()->typed("newcomer");
    stage.typist()->pressed(Key::Enter);
    stage.typist()->typed("taoyuan3");
    stage.typist()->pressed(Key::Enter);
    waitFor("btn_choose_name");
    EXPECT_TRUE(sent(Packet_GetFtpUrl).empty()) << "a mistyped account needs no check for updates";
}

TEST_F(Game, AKnownAccountNeedsOnlyItsPassword) {
    server.lord("liubei1");
    session.login.SaveUserInfo("liubei1", "");
    openLogin();
    tap("btn_enter_g");
    EXPECT_TRUE(sent(Packet_LoginGS).empty());
    stage.typist()->typed("taoyuan3");
    stage.typist()->pressed(Key::Enter);
    waitFor("Button_Item");
}

TEST_F(Game, ARemovedServerIsShownButCannotBeEntered) {
    engine::Json::List rows;
    for (const char* name : {"桃园结义", "虎牢关前", "赤壁东风", "五丈秋风", "白帝托孤"})
        rows.push_back(engine::Json::List{"127.0.0.1", server.port(), name, int(rows.size()) + 1});
    for (int request = 0; request < 2; ++request) server.refuseWith(Packet_ServerList, {1, rows});
    session.store.set("server_name", "长坂雄风");
    openLogin();
    EXPECT_EQ(text("label_server"), "长坂雄风");
    tap("btn_enter_g");
    EXPECT_TRUE(says("当前服务器不可用，请重新选择"));
    tap("img_bg_server");
    EXPECT_EQ(shown<ListView>("listView_server")->count(), 3);
    EXPECT_FALSE(find("listView_server/2/img_item2"));
    look("servers");
    tap("listView_server/2/img_item1");
    EXPECT_EQ(text("label_server"), "白帝托孤");
    EXPECT_EQ(session.data.g_nCurServerIndex, 5);
}

/// The next reply with the list of servers contains only the server `name`, with the id 2.
static void listOnly(Server& server, const char* name) {
    server.refuseWith(Packet_ServerList, {1, Json::List{Json::List{"127.0.0.1", server.port(), name, 2}}});
}

TEST_F(Game, AServerThatIsBackCanBeEnteredWithoutARestart) {
    server.lord("liubei1");
    session.login.SaveUserInfo("liubei1", "taoyuan3");
    session.store.set("server_name", "桃园结义");
    listOnly(server, "虎牢关前");
    openLogin();
    tap("btn_enter_g");
    EXPECT_TRUE(says("当前服务器不可用，请重新选择"));
    tap("img_bg_server");
    tap("img_selected_bg");
    tap("btn_enter_g");
    EXPECT_TRUE(find("Button_Item"));
}

TEST_F(Game, ServersThatAreBackCanBeChosen) {
    listOnly(server, "虎牢关前");
    openLogin();
    tap("img_bg_server");
    tapText("桃园结义");
    EXPECT_EQ(text("label_server"), "桃园结义");
}

TEST_F(Game, AServerCanBeEnteredAfterItsIdHasChanged) {
    server.lord("liubei1");
    session.login.SaveUserInfo("liubei1", "taoyuan3");
    listOnly(server, "桃园结义");
    openLogin();
    refuse(Packet_JoinMS, 7);
    tap("btn_enter_g");
    tap("btn_enter_g");
    EXPECT_TRUE(find("Button_Item"));
}

TEST_F(Game, LordCreationAfterAReconnectCanBeLeftForTheLogin) {
    for (bool hasLord : {true, false}) {
        hasLord ? enter() : openLordCreation();
        listOnly(server, "虎牢关前");
        server.breakConnections();
        pass(2);
        tap("btn_back_role");
        EXPECT_TRUE(find("btn_enter_g"));
    }
}

TEST_F(Game, TappingTheServerLabelRequestsARefusedListAgain) {
    refuse(Packet_ServerList, 7);
    openLogin();
    EXPECT_FALSE(says("没有服务器列表"));
    refuse(Packet_ServerList, 7);
    tap("img_bg_server");
    EXPECT_TRUE(says("没有服务器列表"));
    tap("img_bg_server");
    EXPECT_EQ(shown<ListView>("listView_server")->count(), 2);
}

TEST_F(Game, TheServerIsNamedAfterReturningFromTheLordCreation) {
    session.login.SaveUserInfo("newcomer", "taoyuan3");
    refuse(Packet_ServerList, 7); // the list arrives only with the login
    openLogin();
    tap("btn_enter_g");
    tap("btn_back_role");
    EXPECT_EQ(text("label_server"), "桃园结义");
}

TEST_F(Game, ATapAsSoonAsTheLoginScreenOpensLogsIn) {
    server.lord("liubei1");
    session.login.SaveUserInfo("liubei1", "taoyuan3");
    openLogin();
    server.hold();
    session.scenes.showLogin(false); // will request the list of servers again
    stage.pass();
    tap("btn_enter_g");
    pass(.5);
    server.release();
    waitFor("Button_Item");
}

TEST_F(Game, ThePlayerMustChooseAKingdomIfNoRandomNameArrives) {
    refuse(Packet_RandName, 7);
    openLordCreation();
    type("field_name", "张飞");
    tap("btn_enter");
    EXPECT_TRUE(says("请选择阵营"));
    EXPECT_TRUE(sent(Packet_CreateCharacter).empty());
    tap("img_c3");
    tap("btn_enter");
    pass(.5);
    EXPECT_EQ(server_mainDB->nCountry, 3);
}

TEST_F(Game, ASuggestedNameIsSentWithItsCode) {
    openLordCreation();
    tap("btn_enter");
    EXPECT_GT(Json::parse(sent(Packet_CreateCharacter).at(0))->list().at(3).integer(), 0);
}

TEST_F(Game, AForcedLogoutShowsItsReasonOnce) {
    enter();
    stage.push(std::make_unique<Scene>());
    server.lord("liubei1").pushBody(MS_C_FORCE_OFFLINE, {0, 45});
    pass(.2);
    EXPECT_EQ(stage.scenes(), 1);
    EXPECT_FALSE(find("btn_enter_g"));
    tap("Button_1");
    pass(.5);
    tap("btn_enter_g");
    pass(.5);
    EXPECT_TRUE(find("14008"));
    openLogin();
    EXPECT_TRUE(find("btn_enter_g"));
    EXPECT_FALSE(openScreen(layerQuestion_Tag));
}

TEST_F(Game, TheGameWaitsUntilTheGatewayIsReachable) {
    expectFault("cannot reach");
    server.listen(false);
    start();
    pass(5);
    EXPECT_FALSE(openScreen(layerAuotoUpdate_Tag));
    server.listen(true);
    pass(3);
    EXPECT_TRUE(openScreen(layerAuotoUpdate_Tag));
}

TEST_F(Game, NobodyLogsInBeforeTheCheckForUpdates) {
    expectFault("cannot reach");
    server.listen(false);
    start();
    waitForText("连接不上服务器", 20);
    look("no-updates");
    server.listen(true);
    tap("btn_login");
    EXPECT_TRUE(openScreen(layerAuotoUpdate_Tag));
    waitForText("桃园结义");
}

struct UpdatedGame : testing::Test, Folder, PlayedGame {
    UpdatedGame() : PlayedGame(Stage::design, path) { site.connect(server, session); }
    void download() { site.download(server, *transport, session); }
    UpdateSite site;
};

TEST_F(UpdatedGame, UpdatesAreInstalledInOrderAndTamperedOnesRejected) {
    std::string layout = "caption 570,320 text=更新了\n";
    site.offer("9.1", {{"layouts/test_update.txt", "caption text=旧\n"},
                       {"tables/test_update.tsv", "id\tvalue\n1\t7\n"}});
    expectFault("there is no table test_update");
    EXPECT_TRUE(table("test_update").rows().empty());
    site.offer("9.2", {{"layouts/test_update.txt", layout}});
    start();
    pass(.3);
    download();
    EXPECT_TRUE(says("9.1（0.00M）请速速更新！"));
    look("update");
    tap("btn_ok");
    download();
    EXPECT_TRUE(says("9.2（"));
    for (auto& [path, bytes] : site.files)
        if (path.find("9.2") != path.npos && path.find("ini") == path.npos) bytes.back() ^= 1;
    expectFault("9.2/content.pack: its size or hash differs");
    tap("btn_ok");
    download();
    EXPECT_TRUE(says("没有安装"));
    look("refused");
    EXPECT_TRUE(Layout::load("test_update"));
    pass(2 + 8.3);
    EXPECT_TRUE(find("btn_enter_g"));
    EXPECT_EQ(table("test_update").getDataById(1).number("value"), 7);
}

TEST_F(UpdatedGame, UpdatesAreOfferedAfterAFailedLogin) {
    enter();
    site.offer("9.1", {{"layouts/test_update.txt", ""}});
    refuse(Packet_ServerList, 7);
    server.breakConnections();
    waitFor("btn_enter_g");
    tap("btn_enter_g");
    download();
    EXPECT_TRUE(says("9.1（"));

    openLogin();
    refuse(Packet_JoinMS, 7);
    tap("btn_enter_g");
    EXPECT_FALSE(says("9.1（"));
    tap("btn_enter_g");
    download();
    EXPECT_TRUE(says("9.1（"));

    refuse(Packet_ServerList, 7);
    openLogin();
    tap("btn_enter_g");
    download();
    EXPECT_TRUE(says("9.1（"));
}

TEST_F(Game, RandomTouchesDoNotPreventANewLogin) {
    Dice chance(11);
    for (int round = 0; round < 6; ++round) {
        session.login.SaveUserInfo("newcomer" + std::to_string(round), "taoyuan3");
        openLogin();
        touchRandomly(600, chance);
    }
    // Starts a new login, whatever screen is open now.
    enter();
    EXPECT_TRUE(find("14008"));
}

struct ChannelGame : testing::Test, PlayedGame {
    ChannelGame() : PlayedGame(Stage::design, {}, 1) {}
};

TEST_F(ChannelGame, AccountScreensAreNeverShown) {
    openLogin();
    ASSERT_TRUE(find("btn_back_role"));
    tap("btn_back_role"); // afterwards the channel logs in again
    EXPECT_FALSE(find("btn_enter_g"));
    pass(1);
    EXPECT_TRUE(find("btn_back_role"));
    EXPECT_EQ(stage.scenes(), 2);
}

TEST_F(ChannelGame, AFailedLoginIsRepeatedOnlyWhenThePlayerTaps) {
    server.veteran = "刘玄德";
    for (int attempt = 0; attempt < 2; ++attempt) refuse(Packet_GetMailList, 7);
    openLogin();
    EXPECT_TRUE(says("登陆失败"));
    look("channel-failed");
    pass(3);
    EXPECT_EQ(sent(Packet_SDKLogin).size(), 1u);
    tap("btn_login");
    EXPECT_TRUE(find("14008"));
}
