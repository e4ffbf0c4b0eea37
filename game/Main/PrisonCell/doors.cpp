// The prison lies over the legion's town.
#include "game/Main/PrisonCell/doors.h"

#include "game/Common/door.h"

namespace prison {

bool ShowPrison() { return openDoor({.tag = layerPrisonTag, .make = comingSoon("牢房"), .pushed = false}); }

} // namespace prison
