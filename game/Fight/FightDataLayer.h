// The statistics of a battle: who dealt how much, the two sides facing each other.
#pragma once

#include <vector>

#include "game/Base/life.h"
#include "game/Fight/FightbattleData.h"

namespace fight {

void showFightData(Life& opener, const std::vector<FightDamageStat>& rows);

} // namespace fight
