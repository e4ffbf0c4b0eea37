// From the first scene to a lord in his city, as a newcomer meets it.
#include "game/Login/LoadingNewLayer.h"
#include "tests/game.h"

using namespace engine;

using Loading = LoadingNewLayer;

TEST_F(Game, ALoadingScreenFollowsTheFilesAndWaitsForNoneThatIsMissing) {
    enter();
    for (auto style : {Loading::Style::Bar, Loading::Style::NoBar, Loading::Style::Start}) {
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

TEST_F(Game, TheGateClosesOverOneSceneAndOpensOnTheNext) {
    enter();
    Scene* city = stage.scene();
    Loading* gate = nullptr;
    Loading::cover(
        [&](std::unique_ptr<Loading> loading) {
            auto next = std::make_unique<Scene>();
            next->add(Layout::load("publish/Scene_shanpo.json"));
            gate = &next->add(std::move(loading), layerLoading_Tag, layerLoading_Tag);
            stage.push(std::move(next));
        },
        Loading::Style::Doors);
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

TEST_F(Game, ANewcomerRegistersPicksAServerAndMakesALord) {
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
    type("50", "zhangfei");
    type("51", "changban");
    type("52", "changbanpo");
    tap("btn_enter_r");
    EXPECT_TRUE(says("两次"));
    type("52", "changban");
    tap("btn_enter_r");
    pass(1);
    ASSERT_TRUE(find("btn_choose_name"));

    // Back, and in again with the account that is stored now.
    tap("btn_back_role");
    pass(.5);
    EXPECT_FALSE(openScreen(layerTip_Tag + 1));
    tap("btn_close_r");
    tap("btn_close");
    EXPECT_EQ(text("label_account"), "zhangfei");
    EXPECT_EQ(text("label_server"), "赤壁东风");
    tap("btn_enter_g");
    pass(1);

    tap({470, 300}); // the woman behind
    pass(1);
    tap("btn_2");
    tap("img_c2");
    std::string name = find<TextField>("field_name")->text();
    type("field_name", "张 飞");
    tap("btn_enter");
    EXPECT_TRUE(says("空格"));
    type("field_name", "张翼德");
    engine::Json::List sent;
    server.heard = [&](int, int id, const engine::Json::List& body) {
        if (id == C_MS_CREATECHARACTER) sent = body;
    };
    tap("btn_enter");
    pass(1);
    ASSERT_EQ(sent.size(), 7u);
    EXPECT_EQ(sent[2].whole(), 2);
    EXPECT_EQ(sent[5].whole(), 0) << "the code of a name of his own";
    EXPECT_EQ(stage.scenes(), 1);
    EXPECT_TRUE(find("14008"));
    EXPECT_EQ(server_mainDB->name, "张翼德");
    EXPECT_EQ(server_mainDB->nHeadID, ImageId(145));
    EXPECT_EQ(server_mainDB->nCountry, 2);
}
