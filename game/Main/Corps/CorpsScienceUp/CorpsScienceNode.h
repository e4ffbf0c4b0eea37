// The popup in which a member uses items to shorten the current research.
#pragma once

#include "game/Base/life.h"
#include "game/serverDB/science.h"

namespace legion {

/// Using items closes the popup; server_ScienceSpeedUp then has the remaining time of the research. The popup
/// also closes when the research ends.
void createSpeedUpLayer(Life& opener, const ScienceRecord& researched);

} // namespace legion
