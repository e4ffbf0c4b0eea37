// Rules of the design tables that depend on who the lord is.
#pragma once

#include "server/player.h"

/// Whether a condition of `condition` holds for the lord; 0 always does, an unknown one never.
bool holds(Player& player, Count condition);
/// What a mission is worth to him: a group of `orderrew` gives more to lords of a higher level.
RewardId rewardOf(Player& player, Count group);
