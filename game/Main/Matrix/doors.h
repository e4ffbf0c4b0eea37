// The way to the formation.
#pragma once

#include "game/Base/ids.h"

namespace formation {

/// It opens on the first position. One that is named gives way to the first of positions 2 to 5 that holds a
/// purple general, whom the tutorial wants to see trained.
bool ShowMatrix(Position start = {});

} // namespace formation
