// The row of six portraits, one for each position. The formation's screen and its list of generals both show
// it. Its layout is MatrixHeads.
#pragma once

#include <functional>

#include "game/Common/view.h"

namespace formation {

/// Draws the cached formation. Tapping a locked position shows the level that unlocks it; tapping any other
/// position calls `tapped`.
void showHeads(View heads, std::function<void(Position)> tapped);
void markHead(View heads, Position chosen);

} // namespace formation
