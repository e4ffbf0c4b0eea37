// Opens the screens about generals.
#pragma once

#include "game/Base/kinds.h"

namespace generals {

/// The grid of the lord's own general.
inline constexpr Grid lordsGrid{1};

bool ShowGeneralList();
/// Opens the pages of one general. With their arrows, the player can browse through generals of the same
/// kind: those in the formation if `fromFormation` is set, otherwise all whom the lord owns in this row.
bool ShowGeneralOpt(Grid general, bool fromFormation = false, GeneralPos row = GeneralPos::All);

} // namespace generals
