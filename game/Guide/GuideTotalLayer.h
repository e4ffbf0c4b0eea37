// The popup "Where do I get this?": how much of a thing the lord has, and the ways to get more. Screens do
// not open it themselves; they call RegisteGuide (game/Common/sources.h) for their icons.
#pragma once

#include "game/Common/sources.h"

namespace sources {

/// Opens the popup, and closes an older one. Its numbers are not updated while it is open.
void CreateTotalLayer(Source subject);

} // namespace sources
