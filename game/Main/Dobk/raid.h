// The screens of a raid: the list of rivals, the two sides facing each other, the result. Each opens over the
// previous one and closes with it. There is no battle: the server's reply decides the result.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/dobk.h"

namespace plunder {

/// What the lord wants to plunder.
struct Target {
    DOBK_TYPE kind;
    ItemId fragment;
};

/// Requests the rivals who hold a fragment. If a bag has no room for the rewards, tells the player instead.
void ToDobkSelect(Life& life, ItemId fragment, std::function<void()> listed);
/// Shows the rivals in the cache. `completed` is called only if a tenfold raid completes the fragments, not
/// if a single raid does.
void CreateDobkSelectLayer(Life& opener, Target target, std::function<void()> completed);

/// Called when a result screen closes. `complete`: whether the lord now has all fragments; if so, the list of
/// rivals closes too.
using Leave = std::function<void(bool complete)>;
/// The result of the last raid, with the cards to draw from.
void CreateDobkWinLayer(Life& opener, Target target, Leave leave);
/// The results of the last ten raids, one after the other.
void CreateDobkTenLayer(Life& opener, Target target, Leave leave);

} // namespace plunder
