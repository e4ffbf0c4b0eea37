// What improving equipment has cost.
#pragma once

#include "game/serverDB/gains.h"
#include "server/player.h"

/// The silver and materials that the lord has spent on a piece, except to feed it. He gets them back when he
/// sells or smelts it.
Gains refundOf(Player& player, const EquipRecord& piece);
