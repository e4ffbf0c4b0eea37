// The dialog in which the lord gives medicine to one of his teams.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace war {

void CreateCountryWarRecoveryBloodLayer(Life& opener, TeamId team);

} // namespace war
