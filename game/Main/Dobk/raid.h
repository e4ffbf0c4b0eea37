// The road of a raid: the rivals, the two sides facing each other, and what came of it. Each screen lies on
// the one before and ends with it. No battle is fought; the server's reply decides all.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/dobk.h"

namespace plunder {

/// What the lord is after.
struct Quarry {
    DOBK_TYPE kind;
    ItemId fragment;
};

/// Asks for rivals who hold a fragment, unless the bags are full; then the lord is told so.
void ToDobkSelect(Life& life, ItemId fragment, std::function<void()> listed);
/// The rivals that were listed last. `completed`: ten raids have brought the last fragment.
void CreateDobkSelectLayer(Life& opener, Quarry quarry, std::function<void()> completed);

/// How a result screen is left: to the rivals, or past them because the fragments are complete.
using Leave = std::function<void(bool complete)>;
/// The outcome of the last raid, with its cards to draw from.
void CreateDobkWinLayer(Life& opener, Quarry quarry, Leave leave);
/// That of the last ten, one after the other.
void CreateDobkTenLayer(Life& opener, Quarry quarry, Leave leave);

} // namespace plunder
