// The loading screen, for scenes with many pictures: battles, the map of the war, the start of the game. It
// has four styles. One of them is a gate that closes over the running scene and opens in the next.
//
//     LoadingNewLayer::changeScene([=](std::unique_ptr<LoadingNewLayer> loading) {
//         Stage::current().push(std::make_unique<BattleScene>(fight, std::move(loading)));
//     });
//
// and when the new scene is entered:
//
//     loading = &add(std::move(given), layerLoading_Tag, layerLoading_Tag);
//     loading->load(files, [this] { begin(), loading->open(); });
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/Common/screen.h"

class LoadingNewLayer : public Screen {
public:
    enum Style {
        TYPELOADING_BAR = 1, ///< a courier rides along a bar
        TYPELOADING_NO_BAR,  ///< the courier rides on the spot
        TYPELOADING_DOOR,    ///< a gate closes, then opens
        TYPELOADING_START,   ///< like TYPELOADING_NO_BAR, with the game's name
    };
    /// One of the first three styles, at random.
    static Style GetBgType();
    explicit LoadingNewLayer(Style style = GetBgType());

    /// Starts a change of scenes: calls `next` with a loading screen for the new scene. If the style is the
    /// gate, this happens when the gate has closed over the running scene, otherwise at once.
    static void changeScene(std::function<void(std::unique_ptr<LoadingNewLayer>)> next,
                            Style style = GetBgType());

    /// Loads pictures and figures by name or path, then calls `done`. Missing files are skipped.
    void load(std::vector<std::string> files, std::function<void()> done);
    /// Reveals the scene behind, and closes the loading screen.
    void open();

protected:
    /// Shows the courier riding on the spot.
    void rideOnTheSpot();

private:
    void closeDoors(std::function<void()> closed);
    void startRider();
    void step();
    void finish();

    const Style style;
    engine::Figure* doors = nullptr;
    engine::Figure* runner = nullptr;
    bool closed = false, opening = false;

    Life batch; ///< lifetime of the current load(); the next load() ends it
    std::size_t total = 0, loaded = 0;
    int shown = 0;        ///< displayed progress in percent
    bool arrived = false; ///< whether the courier has reached the end of the bar
    std::function<void()> done;
};
