// The legion's technologies: a row with all of them, and above it the selected one, with a button for what
// members can do next for it.
#pragma once

#include "game/Common/screen.h"
#include "game/serverDB/science.h"

namespace legion {

/// Shows the cached technologies, so request them first.
std::unique_ptr<Screen> createTeachLayer(Science_Type chosen);

} // namespace legion
