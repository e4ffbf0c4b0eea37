// Rules of the design tables that depend on the lord.
#pragma once

#include "server/player.h"

/// Whether the lord meets a condition of `condition`: 0 always, an unknown one never.
bool meets(Player& player, Count condition);
/// The lord's reward from a group of `orderrew`, which gives more at higher levels.
RewardId rewardOf(Player& player, Count group);
