// The door of the formation.
#pragma once

#include "game/Base/ids.h"

namespace formation {

/// Opens on position 1, or on `start`. If `start` is given and one of positions 2 to 5 holds a purple
/// general, opens on him instead: he is the one whom the tutorial trains.
bool ShowMatrix(Position start = {});

} // namespace formation
