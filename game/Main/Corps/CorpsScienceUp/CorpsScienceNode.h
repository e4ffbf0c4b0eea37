// The popup in which a member uses items to shorten the current research.
#pragma once

#include "game/Base/life.h"
#include "game/serverDB/science.h"

namespace legion {

/// Closes when the research ends or items were used. server_ScienceSpeedUp then has the remaining time.
void createSpeedUpLayer(Life& opener, const ScienceRecord& researched);

} // namespace legion
