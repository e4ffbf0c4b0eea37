// The doors of the screens about generals.
#pragma once

#include "game/Base/kinds.h"

namespace generals {

/// The grid of the lord's own general.
inline constexpr Grid lordsGrid{1};

bool ShowGeneralList();
/// Opens the pages of one general. Their arrows lead to the other generals of his kind: to those in the
/// formation if `fromFormation` is set, otherwise to those whom the lord owns for this row of the formation.
bool ShowGeneralOpt(Grid general, bool fromFormation = false, GeneralPos row = GeneralPos::All);

} // namespace generals
