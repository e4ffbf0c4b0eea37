// The temple of the spirit beasts: the cities that they hold in the war, and the state of their tributes.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// Shows the cached tributes, so request them first. Requests the cities itself.
std::unique_ptr<Screen> showSpiritLayer();

} // namespace legion
