// The mess hall and the charity: three offers of which a member may take so many a day, and buy more.
#pragma once

#include "game/Common/screen.h"

namespace legion {

// Each shows the state that the cache holds for it, so ask for a fresh one first.
std::unique_ptr<Screen> CreateMessLayer();
std::unique_ptr<Screen> CreatePresentLayer();

} // namespace legion
