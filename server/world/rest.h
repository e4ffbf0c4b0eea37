// Stamina and endurance come back with time, whether the lord is there or not.
#pragma once

#include "server/player.h"

/// Seconds for a point.
inline constexpr Count restForAPoint = 5 * 60;

/// Gives the lord the points that are due, up to his caps.
void recover(Player& player);
