// Writes what the game would show as a PNG file, without a window:
//     build/bin/picture layout ItemListLayer bag.png            at 1140 × 640
//     build/bin/picture layout ItemListLayer bag.png 1386x640   on a wide phone
//     build/bin/picture layout ItemListLayer bag.png areas      with frames round what takes touches or draws
//     build/bin/picture layout ItemListLayer bag.png hidden     with what is hidden at first
//     build/bin/picture screen city out.png                     the living game: start, login, create or city
//     build/bin/picture screen city out.png btn_bag 0.5 btn_sell     after a tap, half a second, another tap
//     build/bin/picture figure guanyu guanyu.png                all movements, a row each
//     build/bin/picture figure guanyu attack.png attack         one movement, every second frame
// Faults of what is shown stand on standard error.
#include <fmt/core.h>

#include <charconv>
#include <cstdio>
#include <string>

#include "engine/figure.h"
#include "engine/label.h"
#include "engine/layout.h"
#include "engine/shape.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "tests/game.h"

using namespace engine;

namespace {

int usage() {
    std::puts(
        "picture layout NAME FILE.png [WIDTHxHEIGHT] [areas] [hidden]\n"
        "picture screen start|login|create|city FILE.png [WIDTHxHEIGHT] [WIDGET|SECONDS]...\n"
        "picture figure NAME FILE.png [MOVEMENT]");
    return 2;
}

bool readSize(std::string_view text, Size& size) {
    int width = 0, height = 0;
    auto [cross, first] = std::from_chars(text.data(), text.data() + text.size(), width);
    if (first != std::errc() || cross == text.data() + text.size() || *cross != 'x') return false;
    auto [end, second] = std::from_chars(cross + 1, text.data() + text.size(), height);
    if (second != std::errc() || end != text.data() + text.size()) return false;
    size = {float(width), float(height)};
    return width > 0 && height > 0 && width <= 8192 && height <= 8192;
}

/// What a popup or a row would lie on.
void ground(Node& scene, std::string_view name, const Node& layout) {
    if (name.starts_with("Scene_")) return;
    if (layout.size == Stage::design) {
        if (auto city = Layout::load("Scene_zhucheng"))
            scene.add(std::move(city)).position.x = Stage::current().origin().x;
        return;
    }
    auto& sheet = scene.add<Sprite>("kit/content");
    sheet.size = {layout.size.width + 40, layout.size.height + 40};
    sheet.position = {Stage::design.width / 2, Stage::design.height / 2};
}

void reveal(Node& node) {
    node.visible = true;
    for (auto& child : node.children()) reveal(*child);
}

/// Frames what takes touches or waits for what the code hangs there.
void frame(Node& node) {
    for (auto& child : node.children()) frame(*child);
    auto sprite = dynamic_cast<Sprite*>(&node);
    if (!node.touchable && (!sprite || sprite->picture())) return;
    Rect area = node.area();
    std::vector<Vec> corners{
        area.corner(), {area.right(), area.y}, {area.right(), area.top()}, {area.x, area.top()}};
    auto shape =
        polygon(corners, {0, 0, 0, 0}, node.touchable ? Colour{255, 60, 40} : Colour{40, 160, 255}, 1.5f);
    node.add(std::move(shape), 9999, -1);
}

int write(Stage& stage, const char* file) {
    if (stage.snapshot(file)) return 0;
    std::fprintf(stderr, "%s cannot be written\n", file);
    return 1;
}

int figure(std::string_view name, const char* file, std::string_view wanted) {
    constexpr int columns = 12;
    constexpr Size cell{1140.f / columns, 120};
    Stage stage({.title = "picture", .window = {2280, 1280}, .hidden = true, .clock = {}});
    struct Row {
        Figures::Course course;
        std::vector<int> frames;
    };
    std::vector<Row> rows;
    for (auto& course : stage.figures.courses(name)) {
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
        std::fprintf(stderr, "%s has nothing to show\n", std::string(name).c_str());
        return 1;
    }
    stage.resize({2280, 2 * std::max(640.f, cell.height * float(rows.size()))});
    stage.run(std::make_unique<Scene>());
    auto& ground = stage.scene()->add(colourLayer(stage.visible(), {211, 192, 154}));
    ground.position = stage.origin();
    float top = stage.visible().height;
    for (auto& [course, frames] : rows) {
        // All moments of a movement in one scale, so that it is seen where they lead.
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

/// Plays the game to where the picture is to be taken.
int screen(std::string_view where, const char* file, const std::vector<std::string>& steps) {
    Size size = Stage::design;
    bool sized = !steps.empty() && readSize(steps[0], size);
    PlayedGame game(size);
    if (where == "start")
        game.start();
    else if (where == "login")
        game.login();
    else if (where == "create")
        game.create();
    else if (where == "city")
        game.enter();
    else
        return usage();
    for (std::size_t i = sized; i < steps.size(); ++i) {
        if (steps[i].find_first_not_of("0123456789.") == std::string::npos)
            game.pass(std::stod(steps[i]));
        else
            game.tap(steps[i]);
    }
    game.pass(.5);
    return write(game.stage, file);
}

} // namespace

int main(int count, char** given) {
    std::string_view kind = count < 4 ? "" : given[1];
    if (kind == "figure") return figure(given[2], given[3], count > 4 ? given[4] : "");
    if (kind == "screen") {
        try {
            return screen(given[2], given[3], {given + 4, given + count});
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
            return 1;
        }
    }
    if (kind != "layout") return usage();
    Size size = Stage::design;
    bool areas = false, hidden = false;
    for (int i = 4; i < count; ++i) {
        if (std::string_view(given[i]) == "areas")
            areas = true;
        else if (std::string_view(given[i]) == "hidden")
            hidden = true;
        else if (!readSize(given[i], size))
            return usage();
    }
    Stage stage({.title = "picture", .window = size, .hidden = true, .clock = {}});
    stage.run(std::make_unique<Scene>());
    auto layout = Layout::load(given[2]);
    if (!layout) return 1;
    ground(*stage.scene(), given[2], *layout);
    if (layout->size != Stage::design) // a row stands in the middle
        layout->position = {(Stage::design.width - layout->size.width) / 2,
                            (Stage::design.height - layout->size.height) / 2};
    Node& shown = stage.scene()->add(std::move(layout));
    for (int i = 0; i < 30; ++i) stage.frame();
    if (hidden) reveal(shown);
    if (areas) frame(shown);
    return write(stage, given[3]);
}
