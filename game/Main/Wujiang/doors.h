// The ways to the lord's generals.
#pragma once

#include "game/Base/ids.h"

namespace generals {

bool ShowGeneralList();
/// The pages of one general. From the formation, only those in it are browsed.
bool ShowGeneralOpt(Grid general, bool fromFormation = false);

} // namespace generals
