// The temple of the spirit beasts: the cities that they hold in the war, and how far their tributes are.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// It shows the tributes that the cache holds, and asks for the cities itself.
std::unique_ptr<Screen> showSpiritLayer();

} // namespace legion
