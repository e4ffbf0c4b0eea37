// The popups of the tower's screen.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace tower {

/// The prizes of every fifth floor.
void createPataBoxLayer(Life& opener);
/// The enemies of a floor.
void createPataLevelInfoLayer(Life& opener, Count floor);

} // namespace tower
