// A child node of the screen listens for changes of the window's size.
#include "game/Common/edges.h"

#include "engine/stage.h"

using namespace engine;

void holdAtEdges(Node& screen) {
    static constexpr struct {
        std::string_view name;
        Vec outwards;
    } edges[] = {{"Edge_top_left", {-1, 1}},     {"Edge_top", {0, 1}},     {"Edge_top_right", {1, 1}},
                 {"Edge_bottom_left", {-1, -1}}, {"Edge_bottom", {0, -1}}, {"Edge_bottom_right", {1, -1}}};
    struct Follower : Node {
        Subscription resized;
    };
    auto place = [&screen] {
        Vec origin = Stage::current().visibleOrigin();
        for (auto [name, outwards] : edges)
            if (Node* panel = screen.find(name))
                panel->position = {-origin.x * outwards.x, -origin.y * outwards.y};
    };
    screen.add<Follower>().resized = Stage::current().resized.listen(place);
    place();
}
