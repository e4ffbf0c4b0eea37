// The popup with the damage of each fighter in the last wave of a battle, both sides next to each other.
#pragma once

#include <vector>

#include "game/Base/life.h"
#include "game/Fight/FightbattleData.h"

namespace fight {

void showFightData(Life& opener, const std::vector<FightDamageStat>& rows);

} // namespace fight
