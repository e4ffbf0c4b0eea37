// The doors between the features. Each is a row of openers.cpp, so that no feature needs another's header to
// show its screen: buildings, buttons, missions and hints all open them in one way.
//
//     open(Feature::Shop, {1, 1});
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>

#include "game/Common/screen.h"

enum class Feature {
    Bag,
    Campaign,
    Contest,
    CountryWar,
    Formation,
    Generals,
    LegionFinder,
    LegionTown,
    Mail,
    Missions,
    Player,
    Plunder,
    Ranking,
    Shop,
    SignIn,
    Tavern,
    TopUp,
    Tower,
};

/// What a screen is to show: a kind, a tab, what to point at. The feature's row tells which number is what.
using About = std::array<std::int64_t, 3>;

struct Opener {
    int tag = 0; ///< under which the screen lies on the scene; 0: on none
    /// Whether the lord may go there; if not, he is told why. Without one he always may.
    std::function<bool()> gate = {};
    /// Asks the server for what the screen shows, and says when it is there.
    std::function<void(Life& life, const About& about, std::function<void()> arrived)> request = {};
    /// Makes the screen; nothing when it has shown itself in a way of its own. Without one the feature is
    /// still to come, and the player is told so.
    std::function<std::unique_ptr<Screen>(const About& about)> make = {};
    bool pushed = true; ///< the screen covers the one that is open; otherwise it lies over it
};
Opener& opener(Feature feature);

/// False when it is open already, in front.
bool open(Feature feature, const About& about = {});
