// Facts about the cost of a piece of equipment that its record does not contain.
#pragma once

#include "server/player.h"

/// Whether luck brought a piece from `level` to the next level, so that the lord did not pay for it.
bool wasFree(Player& player, Grid piece, int level);
/// How often a piece was reforged for materials; the most expensive plan costs only gold.
int reforgesWithMaterials(Player& player, const EquipRecord& piece);
