// The divine tree, growing or ripe, and what its harvest has brought.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// A window over the town with the state that the cache holds, so ask for a fresh one first.
std::unique_ptr<Screen> showTreeLayer();

} // namespace legion
