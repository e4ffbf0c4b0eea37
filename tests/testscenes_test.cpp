// The developer's menu, and the test scenes behind it.
#include "tests/testscenes.h"

#include <gmock/gmock.h>

#include "game/Retired/numbered.h"
#include "tests/battles.h"

using namespace engine;

namespace {

struct TestScenes : testing::Test, PlayedGame {
    TestScenes() : PlayedGame(Stage::design, {}, 1) {} // with the channel's login
};

TEST_F(TestScenes, TheMenuOpensOnlyWithItsSetting) {
    start();
    pass(.2);
    EXPECT_FALSE(says("测试场景"));
    EXPECT_TRUE(session.data.read({"TestEngine=1"}).empty());
    start();
    pass(.2);
    EXPECT_TRUE(says("测试场景"));
}

TEST_F(TestScenes, LoggingInUnlocksTheOtherEntries) {
    openTestMenu(*this);
    tapText("MissionLayer");
    EXPECT_TRUE(says("请先用 LoginTest 登录"));
    tapText("LoginTest");
    waitFor("btn_choose_name");
    tap("btn_enter");
    waitForText("测试场景");
    pass(.5);
    tapText("MissionLayer");
    tap("Button_Return");
    tap("btn_back");
    EXPECT_FALSE(says("测试场景"));
    EXPECT_FALSE(stage.ended());
}

TEST_F(TestScenes, DialoguesOpenOnlyByAValidNumber) {
    openTestMenu(*this);
    tapText("TalkTest");
    auto ask = [&](std::string_view id) {
        Log log;
        type("TextField_input", id);
        tap("Image_item");
        return log.text();
    };
    for (auto wrong : {"0", "-3", "12a"}) EXPECT_THAT(ask(wrong), testing::HasSubstr("输入错误"));
    EXPECT_EQ(ask("3000"), "");
    EXPECT_NE(tapThroughDialogue(*this), "");
}

TEST_F(TestScenes, ASceneFileCanBeRunTwice) {
    openTestMenu(*this);
    tapText("ScenceTest");
    Log log;
    tapText("Run");
    type("TextField_input", "Scene_chibi.json");
    tap("Image_item");
    for (int run = 0; run < 3; ++run) tapText("Run");
    using testing::EndsWith;
    EXPECT_THAT(log.lines, testing::ElementsAre(EndsWith("没有加载场景"), EndsWith("Run"), EndsWith("Run"),
                                                EndsWith("场景到头了")));
}

TEST_F(TestScenes, EverySampleOpensWithoutErrors) {
    openTestMenu(*this);
    allowFault("removed from its");
    tapText("BoneTest");
    for (auto item : {"加血", "载入骨骼", "换肤", "循环播放", "下一个动作", "随机动作", "循环特效",
                      "单次特效", "血条", "加血", "移除", "片头动画"})
        tapText(item), pass(1);
    tapText("载入骨骼");
    tapText("加血");
    EXPECT_TRUE(says("+500"));
    tap("btn_back");
    tapText("TestScence");
    for (auto item : {"Test_Par_file", "Test_UI_file", "TestAnimation_file", "TestAnimation", "TestSharder"})
        tapText(item), pass(3);
    Log log;
    tapText("JsonTest");
    EXPECT_THAT(log.lines.back(), testing::HasSubstr("[100,1000,"));
    tap("btn_back");
    tapText("Initcityroad_editData");
    tap("Image_item");
    EXPECT_THAT(log.lines.back(), testing::EndsWith(" ok"));
    auto roads = retired::numbered::load("cityroad_edit.cwr");
    std::filesystem::remove("cityroad_edit.cwr");
    ASSERT_TRUE(roads);
    EXPECT_EQ(roads->front().sequence.size(), 254u);
    tap("btn_back");
    tapText("TestObjects");
    tapText("100");
    EXPECT_THAT(log.text(), testing::HasSubstr("m_Test_2 = 3000"));
}

TEST_F(TestScenes, TheOldBattleHudWorksUntilTheResult) {
    openTestMenu(*this);
    tapText("FightLayer");
    EXPECT_EQ(shown("Image_Icon_02")->position.x, 485);
    waitFor("Button_box");
    pass(.6);
    stage.tap(*shown("Button_box"));
    waitUntil([&] { return text("Image_9") != "0"; }, 2);
    waitFor("Image_Action_05", 60);
    tap("CheckBox_Pause");
    std::string time = text("Image_7");
    pass(3);
    EXPECT_EQ(text("Image_7"), time);
    tap("Button_Resume");
    waitUntil([&] { return stage.tap(*shown("Image_Icon_05")), !find("Image_Action_05"); });
    waitForText("战斗胜利", 120);
    expectFault("exit fightScene");
    tapText("确定");
    EXPECT_TRUE(says("测试场景"));
}

} // namespace
