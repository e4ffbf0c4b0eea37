// The way to the plunder of fragments.
#pragma once

#include "game/Base/ids.h"
#include "game/serverDB/dobk.h"

namespace plunder {

/// Given a fragment, the finger points at its plunder. False when it is not open to the lord; he is told so.
bool ShowDobk(DOBK_TYPE kind = DOBK_TYPE_SW, ItemId fragment = {});

} // namespace plunder
