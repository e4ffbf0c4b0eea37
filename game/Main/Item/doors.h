// The ways into the bag.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/modes.h"

namespace bag {

/// Given a grid, that is chosen and the finger points at its use.
bool ShowItemList(ENUM_TYPE_BOX tab = ENUM_TYPE_BOX_XH, Grid chosen = {});
/// With the first pill of this level chosen.
bool ShowPills(int level);

} // namespace bag
