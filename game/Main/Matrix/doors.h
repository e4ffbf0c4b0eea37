// Opens the formation.
#pragma once

#include "game/Base/ids.h"

namespace formation {

/// Opens the formation's screen at position 1. If `start` is given, which only the tutorial does, the screen
/// opens at the first of positions 2 to 5 that holds a purple general, or at `start` if there is none.
bool ShowMatrix(Position start = {});

} // namespace formation
