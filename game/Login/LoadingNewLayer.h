// The loading screen, for what needs many pictures: battles, the map of the war, the start of the game. It
// comes in one of four looks, one of them a gate that closes over the running scene and opens on the next.
//
//     LoadingNewLayer::cover([=](std::unique_ptr<LoadingNewLayer> loading) {
//         Stage::current().push(std::make_unique<BattleScene>(fight, std::move(loading)));
//     });
//
// and there, on entering:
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
        TYPELOADING_NO_BAR,  ///< he rides on the spot
        TYPELOADING_DOOR,    ///< the gate
        TYPELOADING_START,   ///< on the spot, with the game's name
    };
    /// One of the first three, as chance has it.
    static Style GetBgType();
    explicit LoadingNewLayer(Style style = GetBgType());

    /// Begins the change to another scene: hands a loading screen to whoever opens it, at once or as soon as
    /// the gate has closed over the running scene.
    static void cover(std::function<void(std::unique_ptr<LoadingNewLayer>)> next, Style style = GetBgType());

    /// Loads pictures and figures by name or path, and calls back. What is missing holds nobody up.
    void load(std::vector<std::string> files, std::function<void()> done);
    /// Shows what lies behind, and ends.
    void open();

protected:
    /// The courier on his spot.
    void rest();

private:
    void closeDoors(std::function<void()> closed);
    void ride();
    void step();
    void finish();

    const Style style;
    engine::Figure* doors = nullptr;
    engine::Figure* runner = nullptr;
    bool closed = false, opening = false;

    Life batch; ///< of what is being loaded; the next one ends it
    std::size_t total = 0, loaded = 0;
    int shown = 0;        ///< in percent
    bool arrived = false; ///< the runner
    std::function<void()> done;
};
