// Tips, toasts and the waiting overlay on the screen.
#include <gtest/gtest.h>

#include "engine/label.h"
#include "game/Base/templates.h"
#include "game/Common/screen.h"
#include "game/Common/tips.h"
#include "tests/stage.h"

using namespace engine;

TEST(Templates, AcceptMissingAndSurplusArguments) {
    EXPECT_EQ(fillTemplate("花费%d%s", {"500", "元宝"}), "花费500元宝");
    EXPECT_EQ(fillTemplate("%s %d:%s%%", {"%s", "7"}), "%s 7:%");
    EXPECT_EQ(fillTemplate("100% ok %", {}), "100% ok %");
}

struct TipsTest : testing::Test {
    TestStage stage;
    Scene& scene = stage.show();
    Tips tips;
};

TEST_F(TipsTest, ADialogReportsThePressedButton) {
    for (bool first : {true, false}) {
        int answer = -1;
        tips.tip(TipId(1414), {"500", "元宝"}, [&](bool one) { answer = one; });
        auto* dialog = openScreen(layerQuestion_Tag);
        ASSERT_TRUE(dialog);
        EXPECT_EQ(dialog->find<Label>("Label_Text")->text(), "创建军团需要花费500元宝\n确定要创建吗？");
        stage.pass(.2);
        if (first) stage.look("tip");
        stage.tap(*dialog->find(first ? "Button_1" : "Button_2"));
        EXPECT_EQ(answer, first);
        EXPECT_FALSE(openScreen(layerQuestion_Tag));
    }
}

TEST_F(TipsTest, ToastsDisappearAfterAWhile) {
    tips.toast("恭喜您获得10个玄铁重剑");
    tips.toast("商店商品数量不足");
    stage.pass(.5);
    stage.look("toast");
    ASSERT_EQ(scene.children().size(), 2u);
    EXPECT_EQ(scene.children()[0]->position.y - scene.children()[1]->position.y, 60) << "one above the other";
    tips.tip(TipId(1023)); // a tip without buttons replaces the last toast
    EXPECT_EQ(scene.children().size(), 2u);
    EXPECT_EQ(scene.children().front()->find<Label>("")->text(), "恭喜您获得10个玄铁重剑");
    Vec place = scene.children().back()->position;
    stage.pass(1.9);
    ASSERT_FALSE(scene.children().empty());
    EXPECT_EQ(scene.children().back()->position, place) << "only toasts rise while they fade";
    stage.pass(4);
    EXPECT_TRUE(scene.children().empty());
}

TEST_F(TipsTest, AToastReplacesOneWithTheSameTextAndOthersStayInPlace) {
    tips.toast("恭喜您获得10个玄铁重剑");
    stage.pass(.2);
    tips.toast("商店商品数量不足");
    stage.pass(.2);
    Vec place = scene.children().front()->position;
    for (int again = 0; again < 3; ++again) tips.toast("商店商品数量不足");
    stage.pass(.2);
    EXPECT_EQ(scene.children().size(), 2u);
    EXPECT_EQ(scene.children().front()->position, place);
}

TEST_F(TipsTest, TheWaitingOverlayBlocksTouchesUnderItAndFollowsToTheNextScene) {
    int taps = 0;
    auto button = [&](Scene& on) -> Button& {
        auto& one = on.add<Button>("kit/button");
        one.position = {570, 100};
        one.onTap = [&] { ++taps; };
        return one;
    };
    auto& below = button(scene);
    tips.waiting(true);
    stage.tap(below);
    EXPECT_EQ(taps, 0);
    tips.tip(TipId(1483));
    stage.tap(*openScreen(layerQuestion_Tag)->find("Button_1"));
    EXPECT_FALSE(openScreen(layerQuestion_Tag));

    auto& next = button(stage.show());
    stage.pass(1);
    stage.look("waiting");
    stage.tap(next);
    EXPECT_EQ(taps, 0);
    tips.waiting(false);
    stage.tap(next);
    EXPECT_EQ(taps, 1);
}
