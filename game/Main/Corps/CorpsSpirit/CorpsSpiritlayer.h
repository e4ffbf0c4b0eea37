// The temple of the spirit beasts: the cities that they hold in the war, and the state of their tributes.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// The screen shows the cached tributes, so request them first. The screen requests the cities itself.
std::unique_ptr<Screen> showSpiritLayer();

} // namespace legion
