// The popup in which a member spends items to shorten the research that is running.
#pragma once

#include "game/Base/life.h"
#include "game/serverDB/science.h"

namespace legion {

/// It closes by itself when the research ends. What the items have saved is told by server_ScienceSpeedUp.
void createSpeedUpLayer(Life& opener, const ScienceRecord& researched);

} // namespace legion
