// The mess hall and the charity. Each has three offers and a daily limit, which the player can extend by
// paying.
#pragma once

#include "game/Common/screen.h"

namespace legion {

// Both screens show the cached state of their building, so request it first.
std::unique_ptr<Screen> CreateMessLayer();
std::unique_ptr<Screen> CreatePresentLayer();

} // namespace legion
