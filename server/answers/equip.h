// Strengthening equipment.
#pragma once

#include "server/player.h"

/// Whether luck brought a piece from `level` to the next level, so that the lord did not pay for it.
bool wasFree(Player& player, Grid piece, int level);
