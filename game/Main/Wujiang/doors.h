// The ways to the lord's generals.
#pragma once

#include "game/Base/kinds.h"

namespace generals {

/// The grid that the servers give the lord's own general.
inline constexpr Grid lordsGrid{1};

bool ShowGeneralList();
/// The pages of one general. Their arrows lead through the others of his kind: those in the formation, or
/// those of a row.
bool ShowGeneralOpt(Grid general, bool fromFormation = false, GeneralPos row = GeneralPos::All);

} // namespace generals
