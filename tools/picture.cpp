// Writes what the game would show as a PNG file, without a window:
//     build/bin/picture layout ItemListLayer bag.png            at 1140 × 640
//     build/bin/picture layout ItemListLayer bag.png 1386x640   on a wide phone
//     build/bin/picture layout ItemListLayer bag.png areas      with the places that draw nothing
// Faults of the layout stand on standard error.
#include <charconv>
#include <cstdio>
#include <string>

#include "engine/layout.h"
#include "engine/shape.h"
#include "engine/sprite.h"
#include "engine/stage.h"

using namespace engine;

namespace {

int usage() {
    std::puts("picture layout NAME FILE.png [WIDTHxHEIGHT] [areas]");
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
        if (auto city = Layout::load("Scene_zhucheng")) scene.add(std::move(city));
        return;
    }
    auto& sheet = scene.add<Sprite>("kit/content");
    sheet.size = {layout.size.width + 40, layout.size.height + 40};
    sheet.position = {Stage::design.width / 2, Stage::design.height / 2};
}

/// Frames what takes touches or waits for what the code hangs there.
void frame(Node& node) {
    for (auto& child : node.children()) frame(*child);
    auto sprite = dynamic_cast<Sprite*>(&node);
    if (!node.touchable && (!sprite || sprite->picture())) return;
    Rect area = node.area();
    std::vector<Vec> corners{area.corner(), {area.right(), area.y}, {area.right(), area.top()}, {area.x, area.top()}};
    auto shape = polygon(corners, {0, 0, 0, 0}, node.touchable ? Colour{255, 60, 40} : Colour{40, 160, 255}, 1.5f);
    node.add(std::move(shape), 9999, -1);
}

} // namespace

int main(int count, char** given) {
    if (count < 4 || std::string_view(given[1]) != "layout") return usage();
    Size size = Stage::design;
    bool areas = false;
    for (int i = 4; i < count; ++i) {
        if (std::string_view(given[i]) == "areas") areas = true;
        else if (!readSize(given[i], size)) return usage();
    }
    Stage stage({.title = "picture", .window = size, .hidden = true, .content = {"build/content", "content"}, .clock = {}});
    stage.run(std::make_unique<Scene>());
    auto layout = Layout::load(given[2]);
    if (!layout) return 1;
    ground(*stage.scene(), given[2], *layout);
    if (layout->size != Stage::design) // a row stands in the middle
        layout->position = {(Stage::design.width - layout->size.width) / 2, (Stage::design.height - layout->size.height) / 2};
    Node& shown = stage.scene()->add(std::move(layout));
    for (int i = 0; i < 30; ++i) stage.frame();
    if (areas) frame(shown);
    if (stage.snapshot(given[3])) return 0;
    std::fprintf(stderr, "%s cannot be written\n", given[3]);
    return 1;
}
