// A town that the player looks at: three planes that scroll at different speeds, and buildings that answer a
// tap. The scene file holds them under their tags; a view of the screen in front of them takes the touches.
#pragma once

#include <functional>
#include <vector>

#include "engine/figure.h"
#include "engine/scroll.h"

class Town {
public:
    struct Building {
        int tag;
        std::function<void()> open;         ///< it was tapped
        std::function<void()> pressed = {}; ///< already when the finger comes down
    };
    /// Where buildings overlap, the first one of these takes the touch.
    Town(engine::ScrollView& view, engine::Node& scenery, std::vector<Building> buildings);
    Town(const Town&) = delete;

    /// nullptr when the scene has none, or no figure, under this tag.
    engine::Figure* building(int tag) const;

private:
    void touched(const engine::Touch& touch);
    void scroll();
    const Building* at(engine::Vec point) const;
    void rest();

    engine::ScrollView& view;
    engine::Node& scenery;
    std::vector<Building> buildings;
    engine::Figure* lit = nullptr; ///< looks pressed
    bool pressed = false; ///< of the whole town: a finger that slides to another building opens that one
    int moves = 0;
};
