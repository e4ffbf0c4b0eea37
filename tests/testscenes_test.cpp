// The developer's menu, and the test scenes behind it.
#include "tests/testscenes.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

struct TestScenes : testing::Test, PlayedGame {
    TestScenes() : PlayedGame(Stage::design, {}, 1) {} // with the channel's login
};

TEST_F(TestScenes, OnlyTheSettingBringsTheMenu) {
    start();
    pass(.2);
    EXPECT_FALSE(says("测试场景"));
    EXPECT_TRUE(session.data.read({"TestEngine=1"}).empty());
    start();
    pass(.2);
    EXPECT_TRUE(says("测试场景"));
}

TEST_F(TestScenes, TheLoginLeadsBackToTheMenuOverTheCity) {
    server.veteran = "刘玄德";
    openTestMenu(*this);
    tapText("LoginTest");
    waitUntil([&] { return server_mainDB->level > 1 && says("测试场景"); });
    pass(.5);
    tap("btn_back");
    EXPECT_FALSE(says("测试场景"));
    EXPECT_FALSE(stage.ended());
}

} // namespace
