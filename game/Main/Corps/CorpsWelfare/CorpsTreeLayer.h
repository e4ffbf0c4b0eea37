// The window of the divine tree, growing or ripe, and the popup that shows its harvest.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// Opens over the town. Shows the cached state of the tree, so request it first.
std::unique_ptr<Screen> showTreeLayer();

} // namespace legion
