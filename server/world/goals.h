// The goals of the lord's own missions.
#pragma once

#include "game/serverDB/mission.h"
#include "server/player.h"

/// The count at which a task, a row of `task`, is completed.
Count targetOf(std::int64_t task);
/// The lord's progress in a row of `maintask`, at most its target.
Count achieved(Player& player, MissionId mission);
/// Adds to the progress of all daily missions that count this task, a row of `task`.
void countTask(Player& player, std::int64_t task, Count times);
