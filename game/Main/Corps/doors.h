// The ways to the legion.
#pragma once

#include "game/Base/modes.h"

namespace legion {

/// The town of the lord's legion. False when he has none; he is told so.
bool ShowCorpsScene();
/// Where a lord without a legion joins, finds or founds one. False when he is too low for it; he is told so.
bool ShowCorpsFinder(E_Corps_Type tab = E_Corps_Add);

} // namespace legion
