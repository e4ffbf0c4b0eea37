// Opens the bag.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/modes.h"

namespace bag {

/// With `chosen`, selects that object and points the finger at the button to use it.
bool ShowItemList(ENUM_TYPE_BOX tab = ENUM_TYPE_BOX_XH, Grid chosen = {});
/// Opens the bag with the lord's first pill of this stage selected.
bool ShowPills(int level);

} // namespace bag
