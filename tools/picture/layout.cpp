// Draws a layout as its file describes it, without the changes that code makes in the game.
#include "engine/layout.h"

#include <cstdio>

#include "engine/shape.h"
#include "engine/sprite.h"
#include "game/Common/edges.h"
#include "tests/sight.h"
#include "tools/picture/picture.h"

using namespace engine;

namespace {

/// Adds the background that a popup or a row would have in the game.
void addBackground(Node& scene, std::string_view name, const Node& layout) {
    if (name.starts_with("Scene_")) return;
    if (layout.size == Stage::design) {
        if (auto city = Layout::load("Scene_zhucheng"))
            scene.add(std::move(city)).position.x = Stage::current().visibleOrigin().x;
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

/// Outlines touchable nodes in red, and other sprites without a picture in blue.
void outline(Node& node) {
    for (auto& child : node.children()) outline(*child);
    auto sprite = dynamic_cast<Sprite*>(&node);
    if (!node.touchable && (!sprite || sprite->picture())) return;
    Rect area = node.area();
    std::vector<Vec> corners{
        area.lowerLeft(), {area.right(), area.y}, {area.right(), area.top()}, {area.x, area.top()}};
    auto shape =
        polygon(corners, {0, 0, 0, 0}, node.touchable ? Colour{255, 60, 40} : Colour{40, 160, 255}, 1.5f);
    node.add(std::move(shape), 9999, -1);
}

/// The bounding box of `all` and of a node with its children, in stage coordinates.
Rect extent(const Node& node, Rect all) {
    if (!node.visible) return all;
    if (Rect area = node.area(); area.width > 0) all = all.joined(node.toStage().boundingBoxOf(area));
    if (!node.clips)
        for (auto& child : node.children()) all = extent(*child, all);
    return all;
}

} // namespace

int showLayout(std::string_view name, const std::filesystem::path& file, Size window, const Words& words) {
    Stage stage({.title = "picture", .window = window, .hidden = true, .clock = {}});
    stage.replaceAll(std::make_unique<Scene>());
    auto layout = Layout::load(name);
    if (!layout) return 1;
    if (layout->size == Stage::design) holdAtEdges(*layout);
    addBackground(*stage.scene(), name, *layout);
    Vec middle = stage.visibleArea().middle();
    if (!name.starts_with("Scene_")) // popups and rows are centred
        layout->position = middle - Vec{layout->size.width, layout->size.height} * .5f;
    Node& camera = stage.scene()->add<Node>();
    Node& shown = camera.add(std::move(layout));
    for (int i = 0; i < 30; ++i) stage.frame();

    Vec at = middle;
    float zoom = 1;
    for (const std::string& word : words) {
        if (word == "hidden") {
            reveal(shown);
        } else if (word == "areas") {
            outline(shown);
        } else if (word == "whole") {
            Rect all = extent(shown, {});
            at = all.middle();
            zoom = std::min(stage.visibleSize().width / all.width, stage.visibleSize().height / all.height);
        } else if (word.starts_with("at=")) {
            if (std::sscanf(word.c_str(), "at=%f,%f", &at.x, &at.y) == 2) continue;
            Node* node = sight::follow(shown, word.substr(3), [](Node&) { return true; });
            if (!node) return usage();
            at = node->toStage(node->area().middle());
        } else if (std::sscanf(word.c_str(), "zoom=%f", &zoom) != 1 || !(zoom > 0)) {
            return usage();
        }
    }
    camera.scale = {zoom, zoom};
    camera.position = middle - at * zoom;
    return write(stage, file);
}
