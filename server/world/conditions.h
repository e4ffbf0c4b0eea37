// Conditions and rewards of the design tables that depend on the lord's level, rank and so on.
#pragma once

#include "server/player.h"

/// Whether the lord meets a condition, a row of `condition`. Condition 0 is always met, an unknown one never.
bool meetsCondition(Player& player, Count condition);
/// The lord's reward from a group of `orderrew`, which gives more at higher levels.
RewardId rewardOf(Player& player, Count group);
