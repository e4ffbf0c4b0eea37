// "Where do I get this?": a thing, how much of it the lord has, and the roads to more. Screens do not open it
// themselves, they mark their icons with RegisteGuide (game/Common/sources.h).
#pragma once

#include "game/Common/sources.h"

namespace sources {

/// In place of one that is open. It shows the moment of its opening.
void CreateTotalLayer(Source subject);

} // namespace sources
