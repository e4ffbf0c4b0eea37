// What a chest of the day's score holds, with the button that claims it when it is ready.
#pragma once

#include "game/Base/life.h"
#include "game/serverDB/mission.h"

namespace missions {

/// `number` counts from 1; `threshold` is the score that opens the chest.
void CreateMissionNormalRewardLayer(Life& opener, int number, ScoreBoxRecord box, Count threshold);

} // namespace missions
