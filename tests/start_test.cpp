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
