// Tests of the driver itself: a test that plays the game must fail if a tap misses its widget or an error is
// logged.
#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

#include "engine/richtext.h"
#include "engine/widget.h"
#include "game/serverDB/DataTable.h"
#include "tests/game.h"

using namespace engine;
using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;

/// A list of thirty rows with a button each. Three rows are visible at a time.
struct Driver : Game {
    Driver() {
        list.name = "list";
        list.position = {300, 100};
        for (int i = 0; i < 30; ++i) {
            Node& row = list.append(std::make_unique<Node>());
            row.size = {400, 100};
            row.add<Label>("row").name = "title";
            auto& button = row.add<Button>("kit/button");
            button.name = "btn";
            button.position = {300, 50};
            button.onTap = [this, i] { tapped.push_back(i); };
            button.add<Label>("take " + std::to_string(i)).anchor = {.5f, .5f};
        }
        pass(0);
    }
    std::string whyNot(std::string_view path) {
        try {
            tap(path);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "it was tapped";
    }
    Scene& scene = stage.show();
    ListView& list = scene.add<ListView>(Size{400, 300});
    std::vector<int> tapped;
};

TEST_F(Driver, TapsScrollToTheirTarget) {
    tap("list/29/btn");
    tap("list/0/btn");
    tapText("take 17");
    EXPECT_THAT(tapped, ElementsAre(29, 0, 17));
    float before = list.percent().y;
    drag("list", Vec{0, 120});
    EXPECT_GT(list.percent().y, before);
    EXPECT_EQ(tapped.size(), 3u);
}

TEST_F(Driver, ATapThatMissesItsTargetFails) {
    EXPECT_THAT(whyNot("list/30/btn"), ContainsRegex("driver_test.cpp:[0-9]+: there is no list/30/btn"));
    EXPECT_THAT(whyNot("list/1/title"), HasSubstr("goes to list"));
    EXPECT_THROW(tapWithoutEffect("list/1/btn"), std::runtime_error);
    shown<Button>("list/1/btn")->setEnabled(false);
    tapWithoutEffect("list/1/btn");

    auto& cover = scene.add<Backdrop>();
    cover.name = "cover";
    cover.touchable = true;
    EXPECT_THAT(whyNot("list/2/btn"), HasSubstr("goes to cover"));
    tapWithoutEffect("list/2/btn");
    cover.remove();
    list.position.x = 1200;
    EXPECT_THAT(whyNot("list/2/btn"), HasSubstr("out of sight"));
    EXPECT_THAT(tapped, ElementsAre());
}

TEST_F(Driver, RichTextCanBeAwaitedAndRead) {
    auto& rich = scene.add<RichText>(60);
    rich.name = "rich";
    rich.append("获得了很多", {.size = 30});
    rich.append("银币", {});
    rich.visible = false;
    rich.run(sequence(wait(2.5), call([&] { rich.visible = true; })));
    auto before = stage.clock.now();
    EXPECT_THROW(waitFor("rich", 2), std::runtime_error);
    waitForText("很多银币");
    EXPECT_EQ(stage.clock.now() - before, 2);
    EXPECT_EQ(text("rich"), "获得了很多银币");
    EXPECT_THAT(texts("list/4"), ElementsAre("row", "take 4"));
}

TEST(PlayedFaults, FailATestUnlessTheyWereExpected) {
    auto play = [](const char* column, const char* announced) {
        PlayedGame game;
        if (announced) game.expectFault(announced);
        table("coin").getDataById(1).text(column);
    };
    play("Name", nullptr);
    play("Nmae", "no column Nmae");
    EXPECT_NONFATAL_FAILURE(play("Nmae", nullptr), "a fault in the log: the table coin has no column Nmae");
    EXPECT_NONFATAL_FAILURE(play("Name", "no column"), "not in the log");
}
