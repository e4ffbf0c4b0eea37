// The window of the divine tree, growing or ripe, and the popup that shows its harvest.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// Creates the window; the caller shows it over the town. It displays the cached state of the tree, so
/// request that first.
std::unique_ptr<Screen> showTreeLayer();

} // namespace legion
