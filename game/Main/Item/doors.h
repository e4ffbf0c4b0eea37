// Opens the bag.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/modes.h"

namespace bag {

/// If `chosen` is given, selects that object and points the guide finger at the button to use it.
bool ShowItemList(ENUM_TYPE_BOX tab = ENUM_TYPE_BOX_XH, Grid chosen = {});
/// Opens the bag and selects the lord's first pill of a stage. `level` is the row of the stage in `danyao`.
bool ShowPills(int level);

} // namespace bag
