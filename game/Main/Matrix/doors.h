// The door of the formation.
#pragma once

#include "game/Base/ids.h"

namespace formation {

/// Opens the formation's screen at position `start`, or at position 1 if `start` is not given. If it is given
/// and one of positions 2 to 5 holds a purple general, the screen opens at his position instead: he is the
/// one whom the tutorial trains.
bool ShowMatrix(Position start = {});

} // namespace formation
