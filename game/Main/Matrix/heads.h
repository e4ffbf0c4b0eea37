// The row of portraits for the six positions, in the formation and in its list of generals: layout
// MatrixHeads.
#pragma once

#include <functional>

#include "game/Common/view.h"

namespace formation {

/// Draws the cached formation. Tapping a locked position shows when it opens; tapping any other calls
/// `tapped`.
void showHeads(View heads, std::function<void(Position)> tapped);
void markHead(View heads, Position chosen);

} // namespace formation
