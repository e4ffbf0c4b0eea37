// Draws frames of a figure's movements: one row per movement, or every second frame of a single one.
#include <fmt/format.h>

#include <cstdio>

#include "engine/figure.h"
#include "engine/label.h"
#include "engine/shape.h"
#include "tools/picture/picture.h"

using namespace engine;

int showFigure(std::string_view name, const std::filesystem::path& file, std::string_view wanted) {
    constexpr int columns = 12;
    constexpr Size cell{1140.f / columns, 120};
    Stage stage({.title = "picture", .window = {2280, 1280}, .hidden = true, .clock = {}});
    struct Row {
        Figures::MovementInfo course;
        std::vector<int> frames;
    };
    std::vector<Row> rows;
    for (auto& course : stage.figures.movements(name)) {
        if (!wanted.empty() && course.movement != wanted) continue;
        int last = int(course.seconds * 60 + .5);
        if (wanted.empty()) {
            rows.push_back({course, {}});
            for (int i = 0; i < columns; ++i) rows.back().frames.push_back(last * i / (columns - 1));
        } else {
            for (int i = 0; i <= last; i += 2) {
                if (i % (2 * columns) == 0) rows.push_back({course, {}});
                rows.back().frames.push_back(i);
            }
        }
    }
    if (rows.empty()) {
        std::fprintf(stderr, "there is no figure or movement: %s %s\n", std::string(name).c_str(),
                     std::string(wanted).c_str());
        return 1;
    }
    stage.resize({2280, 2 * std::max(640.f, cell.height * float(rows.size()))});
    stage.replaceAll(std::make_unique<Scene>());
    auto& ground = stage.scene()->add(colourLayer(stage.visibleSize(), {211, 192, 154}));
    ground.position = stage.visibleOrigin();
    float top = stage.visibleSize().height;
    for (auto& [course, frames] : rows) {
        // All frames of a movement have the same scale and origin, so that one sees how far the figure moves.
        Rect all;
        Figure moving(name);
        moving.play(course.movement);
        for (int frame = 0; frame <= int(course.seconds * 60); ++frame) {
            moving.stopAt(frame);
            all = all.joined(moving.area());
        }
        top -= cell.height;
        float scale = std::min({1.f, cell.width / all.width, (cell.height - 16) / all.height});
        for (std::size_t i = 0; i < frames.size(); ++i) {
            auto& one = ground.add<Figure>(name);
            one.play(course.movement);
            one.stopAt(frames[i]);
            one.scale = {scale, scale};
            one.position = Vec{cell.width * (float(i) + .5f), top} - Vec{all.middle().x, all.y} * scale;
        }
        std::string words =
            fmt::format("{} {:.2f}{}", course.movement, course.seconds, course.loops ? " ∞" : "");
        for (auto& [time, event] : course.events) words += fmt::format("  {} {:.2f}", event, time);
        auto& label = ground.add<Label>(words, TextStyle{.size = 12, .colour = {60, 40, 20}});
        label.anchor = {};
        label.position = {4, top + cell.height - 20};
    }
    return write(stage, file);
}
