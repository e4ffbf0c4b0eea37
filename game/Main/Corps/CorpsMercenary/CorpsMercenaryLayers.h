// The mercenary camp: the hired mercenaries, and below them the candidates.
#pragma once

#include "game/Common/screen.h"

namespace legion {

/// The screen shows the cached list of hired mercenaries, so request that list first. The screen requests the
/// candidates itself.
std::unique_ptr<Screen> showMercenaryLayer();

} // namespace legion
