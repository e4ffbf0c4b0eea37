// The popup in which a member uses items to shorten the current research.
#pragma once

#include "game/Base/life.h"
#include "game/serverDB/science.h"

namespace legion {

/// The popup closes when the research ends or items were used. After items were used, server_ScienceSpeedUp
/// has the remaining time of the research.
void createSpeedUpLayer(Life& opener, const ScienceRecord& researched);

} // namespace legion
