// Stamina and endurance recover with time, even while the lord is offline.
#pragma once

#include "server/player.h"

/// Seconds to recover one point of stamina or endurance.
inline constexpr Count restForAPoint = 5 * 60;

/// Adds the points of stamina and endurance that are due, up to the lord's caps.
void recover(Player& player);
