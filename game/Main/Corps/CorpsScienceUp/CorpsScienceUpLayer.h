// The legion's technologies: a row with all of them, and above it the selected one with what can be done for
// it next.
#pragma once

#include "game/Common/screen.h"
#include "game/serverDB/science.h"

namespace legion {

/// Shows the cached technologies, so request them first.
std::unique_ptr<Screen> createTeachLayer(Science_Type chosen);

} // namespace legion
