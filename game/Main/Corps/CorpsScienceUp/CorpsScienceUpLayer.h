// The legion's technologies: all of them in a row, and above it the one that is chosen with what can be done
// for it.
#pragma once

#include "game/Common/screen.h"
#include "game/serverDB/science.h"

namespace legion {

/// It shows the list that the cache holds, so ask for a fresh one first.
std::unique_ptr<Screen> createTeachLayer(Science_Type chosen);

} // namespace legion
