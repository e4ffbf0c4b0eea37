// The door of the formation.
#pragma once

#include "game/Base/ids.h"

namespace formation {

/// Opens the formation's screen at position 1 or, if `start` is given, at the first of positions 2 to 5 that
/// holds a purple general, because the tutorial trains him. If there is no such general, it opens at `start`.
bool ShowMatrix(Position start = {});

} // namespace formation
