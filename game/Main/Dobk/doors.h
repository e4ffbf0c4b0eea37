// Opens the plunder screen.
#pragma once

#include "game/Base/ids.h"
#include "game/serverDB/dobk.h"

namespace plunder {

/// If a fragment is given, the guide finger points at its plunder button. Tells the player and returns false
/// if plundering is locked.
bool ShowDobk(DOBK_TYPE kind = DOBK_TYPE_SW, ItemId fragment = {});

} // namespace plunder
