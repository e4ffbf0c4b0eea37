// The row of the six positions' heads, which the formation and its pick list both carry: the layout
// MatrixHeads.
#pragma once

#include <functional>

#include "game/Common/view.h"

namespace formation {

/// Draws them as the cache has them. A locked one tells when it opens; a tap on any other calls back.
void showHeads(View heads, std::function<void(Position)> tapped);
void markHead(View heads, Position chosen);

} // namespace formation
