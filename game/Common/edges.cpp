// A child node of the layout listens for changes of the window's size.
#include "game/Common/edges.h"

#include "engine/stage.h"

using namespace engine;

/// Moves all panels with these names below a node to their edges. Returns whether there are any.
static bool place(const Node& node) {
    static constexpr struct {
        std::string_view name;
        Vec outwards;
    } edges[] = {{"Edge_top_left", {-1, 1}},     {"Edge_top", {0, 1}},     {"Edge_top_right", {1, 1}},
                 {"Edge_bottom_left", {-1, -1}}, {"Edge_bottom", {0, -1}}, {"Edge_bottom_right", {1, -1}}};
    Vec origin = Stage::current().visibleOrigin();
    bool found = false;
    for (auto& child : node.children()) {
        for (auto [name, outwards] : edges)
            if (child->name == name) {
                child->position = {-origin.x * outwards.x, -origin.y * outwards.y};
                found = true;
            }
        found |= place(*child);
    }
    return found;
}

void holdAtEdges(Node& layout) {
    struct Follower : Node {
        Subscription resized;
    };
    if (place(layout))
        layout.add<Follower>().resized = Stage::current().resized.listen([&layout] { place(layout); });
}
