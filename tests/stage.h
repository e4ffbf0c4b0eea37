// A stage for tests. It is drawn into memory; tests advance its time in whole frames, and touch nodes and
// points.
//
//     TestStage stage;
//     auto& scene = stage.show();
//     auto& button = scene.add<Button>("kit/button");
//     stage.tap(button);
//     stage.pass(0.5);
//     stage.look("button");   // writes build/pictures/button.png
#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "engine/stage.h"

class TestStage : public engine::Stage {
public:
    explicit TestStage(engine::Size window = design, engine::Clock clock = {1'700'000'000, 8 * 3600},
                       std::vector<std::filesystem::path> content = {})
        : Stage({.title = "test",
                 .window = window,
                 .hidden = true,
                 .content = std::move(content),
                 .clock = clock}) {}

    /// Runs a new, empty scene.
    engine::Scene& show() {
        replace(std::make_unique<engine::Scene>());
        return *scene();
    }

    /// Advances the time by at least one frame.
    void pass(double seconds = frameTime) {
        for (int left = std::max(1, int(std::lround(seconds / frameTime))); left > 0; --left) frame();
    }

    void press(engine::Vec point) { touch(engine::TouchPhase::Began, point); }
    void move(engine::Vec point) { touch(engine::TouchPhase::Moved, point); }
    void release(engine::Vec point) { touch(engine::TouchPhase::Ended, point); }
    void tap(engine::Vec point) {
        press(point);
        release(point);
    }
    /// Taps the middle of a node. If another node covers it there, that one gets the touch.
    void tap(engine::Node& node) { tap(middle(node)); }
    /// Drags a finger. If `holds` is true, the finger rests before it is lifted, so that lists do not scroll
    /// on.
    void drag(engine::Vec from, engine::Vec to, double seconds = .2, bool holds = true) {
        press(from);
        int steps = std::max(1, int(std::lround(seconds / frameTime)));
        for (int i = 1; i <= steps; ++i) move(from + (to - from) * (float(i) / float(steps)));
        if (holds) pass(.2);
        release(to);
    }
    static engine::Vec middle(const engine::Node& node) { return node.toStage()(node.area().middle()); }

    /// Saves a picture of the stage in build/pictures.
    std::filesystem::path look(const std::string& name) {
        auto file = std::filesystem::path("build/pictures") / (name + ".png");
        std::filesystem::create_directories(file.parent_path());
        EXPECT_TRUE(snapshot(file));
        return file;
    }

private:
    void touch(engine::TouchPhase phase, engine::Vec point) {
        touches.finger(phase, point);
        frame();
    }
};
