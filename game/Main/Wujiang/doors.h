// The doors of the screens about generals.
#pragma once

#include "game/Base/kinds.h"

namespace generals {

/// The grid of the lord's own general.
inline constexpr Grid lordsGrid{1};

bool ShowGeneralList();
/// Opens the pages of one general. Their arrows lead through the other generals of his kind: those in the
/// formation, or those of a row.
bool ShowGeneralOpt(Grid general, bool fromFormation = false, GeneralPos row = GeneralPos::All);

} // namespace generals
