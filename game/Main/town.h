// A town of three planes that scroll at different speeds, with buildings that can be tapped. The scene file
// gives planes and buildings their tags; a scroll view in front of them receives the touches. The main city
// and the legion's town are such towns.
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
        std::function<void()> open;         ///< called when the building is tapped
        std::function<void()> pressed = {}; ///< called as soon as the finger is down
        std::string atRest = "Animation1", underFinger = "Animation2"; ///< movements: idle, pressed
    };
    /// If buildings overlap, the first one in this list gets the touch.
    Town(engine::ScrollView& view, engine::Node& scenery, std::vector<Building> buildings);
    Town(const Town&) = delete;

    /// The building's figure; nullptr if the scene has no figure with this tag.
    engine::Figure* building(int tag) const;
    /// Changes a building's movements.
    void setMovements(int tag, std::string atRest, std::string underFinger);
    /// Fits scenery and view to the window. `layer`, the view's parent, moves to the window's lower left
    /// corner. Returns how much larger the window is than the design area.
    engine::Vec place(engine::Node& layer);

private:
    void touched(const engine::Touch& touch);
    void scroll();
    const Building* at(engine::Vec point) const;
    void rest();

    engine::ScrollView& view;
    engine::Node& scenery;
    std::vector<Building> buildings;
    const Building* highlighted = nullptr; ///< the building that is drawn as pressed, or nullptr
    /// Whether the finger came down on a building and can still open one. If the finger slides to another
    /// building before it is lifted, that other building opens.
    bool pressed = false;
    int moves = 0;
    float scrollAtPress = 0; ///< how far the view was scrolled when the finger came down
};

/// A home scene with a town, which is hidden and paused while a screen covers the whole window.
class TownScene : public HomeScene {
public:
    /// Shows or hides the town and its controls.
    void HideMain(bool shown);

protected:
    /// Loads the scenery from a scene file; if the file is missing, the scenery is empty.
    TownScene(Kind kind, std::string_view file, int tag);
    void frontChanged(Screen* screen) override;
    void onSceneEvent(engine::SceneEvent event) override;

    engine::Node& scenery;
};
