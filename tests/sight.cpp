// Scenery, such as the city's buildings, takes no touches itself: a scroll view in front of it takes them and
// finds out what was tapped. Any other node can be tapped only if a touch reaches the node itself, or a
// button or row around it or inside it.
#include "tests/sight.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/richtext.h"
#include "engine/scroll.h"
#include "engine/widget.h"
#include "game/Common/finger.h"

using namespace engine;

namespace sight {

namespace {

template <class T>
T* as(Node* node) {
    return dynamic_cast<T*>(node);
}

bool within(const Node* node, const Node* outer) {
    while (node && node != outer) node = node->parent();
    return node != nullptr;
}

Rect onStage(const Node& node) { return node.toStage().boundingBoxOf(node.area()); }

/// The part of a node that is on the screen and not clipped away. Its size is negative if there is none.
Rect seenPart(const Node& node) {
    Rect part = onStage(node);
    auto cut = [&](Rect by) {
        float x = std::max(part.x, by.x), y = std::max(part.y, by.y);
        part = {x, y, std::min(part.right(), by.right()) - x, std::min(part.top(), by.top()) - y};
    };
    cut(Stage::current().visibleArea());
    for (const Node* up = node.parent(); up; up = up->parent())
        if (up->clips) cut(onStage(*up));
    return part;
}

/// Whether a node does something when touched, rather than just blocking the touch.
bool reacts(Node* node) {
    auto* list = as<ListView>(node);
    return node->onTouch || as<Button>(node) || as<CheckBox>(node) || as<TextField>(node) ||
           as<Slider>(node) || (list && list->onRow);
}

/// If the node is scenery, returns the scroll view that takes its touches at this point; otherwise nullptr.
ScrollView* paneOver(Node& node, Vec point) {
    if (node.touchable || node.tag < 0) return nullptr;
    auto* view = as<ScrollView>(Stage::current().touches.at(point));
    return view && view->onTouch ? view : nullptr;
}

/// Scrolls a view's contents by this distance on the stage, as far as they can move.
void scrollBy(ScrollView& view, Vec way) {
    Vec place = view.inner().position + view.fromStage(way) - view.fromStage({});
    Vec room{view.size.width - view.inner().size.width, view.size.height - view.inner().size.height};
    view.scrollTo({room.x < 0 ? 100 * place.x / room.x : 0, room.y < 0 ? 100 - 100 * place.y / room.y : 0});
}

bool isNumber(std::string_view step) {
    return !step.empty() && step.find_first_not_of("0123456789") == step.npos;
}

Node* below(Node& node, std::string_view step, std::string_view rest, bool (*fits)(Node&)) {
    bool number = isNumber(step);
    int value = number ? std::stoi(std::string(step)) : 0;
    if (Node* child = number ? node.child(value) : nullptr) return follow(*child, rest, fits);
    for (auto& child : node.children()) {
        if (!child->visible) continue;
        if (Node* found = !number && child->name == step ? follow(*child, rest, fits) : nullptr) return found;
        if (Node* found = below(*child, step, rest, fits)) return found;
    }
    return nullptr;
}

void collect(Node& node, std::vector<Words>& all) {
    if (!node.visible) return;
    std::string text;
    if (auto* label = as<Label>(&node)) text = label->text();
    if (auto* field = as<TextField>(&node)) text = field->text();
    std::vector<Words> pieces;
    for (auto& child : node.children()) collect(*child, pieces);
    if (as<RichText>(&node))
        for (auto& piece : std::exchange(pieces, {})) text += piece.text;
    if (!text.empty()) all.push_back({&node, std::move(text)});
    all.insert(all.end(), pieces.begin(), pieces.end());
}

} // namespace

Node* follow(Node& from, std::string_view path, bool (*fits)(Node&)) {
    if (!from.visible) return nullptr;
    if (path.empty()) return fits(from) ? &from : nullptr;
    std::string_view step = path.substr(0, path.find('/'));
    std::string_view rest = path.substr(std::min(step.size() + 1, path.size()));
    if (Node* found = from.name == step ? follow(from, rest, fits) : nullptr) return found;
    if (auto* list = as<ListView>(&from); list && isNumber(step)) {
        Node* row = list->row(std::stoi(std::string(step)));
        return row ? follow(*row, rest, fits) : nullptr;
    }
    return below(from, step, rest, fits);
}

std::vector<Words> wordsOn(Node& node) {
    std::vector<Words> all;
    collect(node, all);
    return all;
}

void scrollIntoView(Node& node) {
    Stage& stage = Stage::current();
    Handle<Node> alive = node;
    Vec before = onStage(node).middle();
    bringIntoView(node);
    if (onStage(node).middle() != before) stage.frame();

    // Layers of scenery scroll at different speeds, so this can take several steps.
    Vec middle = stage.visibleArea().middle();
    for (int step = 0; step < 8 && alive && !pointThatReaches(node); ++step) {
        ScrollView* pane = paneOver(node, middle);
        if (!pane) return;
        scrollBy(*pane, middle - onStage(node).middle());
        stage.frame();
    }
}

std::optional<Vec> middleOf(Node& node) {
    Rect part = seenPart(node);
    return part.width < 0 || part.height < 0 ? std::nullopt : std::optional(part.middle());
}

std::optional<Vec> pointThatReaches(Node& node) {
    const Touches& touches = Stage::current().touches;
    auto middle = middleOf(node);
    Node* taker = middle ? touches.at(*middle) : nullptr;
    if (!taker) return {};
    if (taker == &node) return middle;
    if (paneOver(node, *middle))
        return Stage::current().visibleArea().contains(onStage(node).middle()) ? middle : std::nullopt;
    if (!node.touchable)
        return (within(&node, taker) || within(taker, &node)) && reacts(taker) ? middle : std::nullopt;
    if (!within(taker, &node)) return {};
    // If a button covers the middle of a row, the row is tapped beside it.
    Rect part = seenPart(node);
    for (float x : {.5f, .3f, .7f, .1f, .9f})
        for (float y : {.5f, .1f, .9f})
            if (Vec point{part.x + part.width * x, part.y + part.height * y}; touches.at(point) == &node)
                return point;
    return {};
}

std::string pathOf(const Node* node) {
    if (!node) return "nothing";
    std::string path;
    for (const Node* up = node; up; up = up->parent())
        if (!up->name.empty() || up->tag >= 0)
            path = (up->name.empty() ? std::to_string(up->tag) : up->name) + (path.empty() ? "" : "/") + path;
    return node->name.empty() && node->tag < 0 ? "something on " + path : path;
}

} // namespace sight
