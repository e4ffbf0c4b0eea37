// The popup of a chest on the daily score bar: its contents, and the button that claims them.
#pragma once

#include "game/Base/life.h"
#include "game/serverDB/mission.h"

namespace missions {

/// `number` counts from 1; `threshold` is the score that opens the chest.
void CreateMissionNormalRewardLayer(Life& opener, int number, ScoreBoxRecord box, Count threshold);

} // namespace missions
