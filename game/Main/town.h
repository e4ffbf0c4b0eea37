// A town that the player looks at: three planes that scroll at different speeds, and buildings that answer a
// tap. The scene file holds them under their tags; a view of the screen in front of them takes the touches.
// The lord is at home in two of them, the main city and the town of his legion.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/figure.h"
#include "engine/scroll.h"
#include "game/Common/home.h"

class Town {
public:
    struct Building {
        int tag;
        std::function<void()> open;                                    ///< it was tapped
        std::function<void()> pressed = {};                            ///< already when the finger comes down
        std::string atRest = "Animation1", underFinger = "Animation2"; ///< its movements
    };
    /// Where buildings overlap, the first one of these takes the touch.
    Town(engine::ScrollView& view, engine::Node& scenery, std::vector<Building> buildings);
    Town(const Town&) = delete;

    /// nullptr when the scene has none, or no figure, under this tag.
    engine::Figure* building(int tag) const;
    /// Gives a building other movements.
    void dress(int tag, std::string atRest, std::string underFinger);
    /// Lets scenery and view fill what is visible, with the layer that holds the view in its lower left
    /// corner. Tells how much more that is than the design area.
    engine::Vec place(engine::Node& layer);

private:
    void touched(const engine::Touch& touch);
    void scroll();
    const Building* at(engine::Vec point) const;
    void rest();

    engine::ScrollView& view;
    engine::Node& scenery;
    std::vector<Building> buildings;
    const Building* lit = nullptr; ///< looks pressed
    bool pressed = false; ///< of the whole town: a finger that slides to another building opens that one
    int moves = 0;
    float grabbedAt = 0; ///< how far the view was scrolled when the finger came down
};

/// A home that is a town. Behind a screen that fills the display it is hidden and rests.
class TownScene : public HomeScene {
public:
    /// Shows and hides the town with all that lies on it.
    void HideMain(bool shown);

protected:
    /// The scenery comes from a scene file, and is empty when that is missing.
    TownScene(Kind kind, std::string_view file, int tag);
    void inFront(Screen* screen) override;
    void happened(engine::SceneEvent event) override;

    engine::Node& scenery;
};
