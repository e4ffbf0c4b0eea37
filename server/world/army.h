// The values of generals, computed from the design tables, their training and their equipment.
#pragma once

#include "game/Main/Wujiang/GeneralRelationLogic.h"
#include "game/serverDB/battle.h"
#include "server/player.h"

/// Unlocks the positions and the guardian's slots that the lord's and the guardian's levels allow.
void openPositions(Player& player);
std::vector<generals::RelationData> relationsOf(const Player& player, Grid general);
/// Gives all relations that are being solidified a tenth of the progress that they need. Call it for each
/// battle won in the campaign or the tower.
void solidifyRelations(Player& player);
/// Updates the values of all generals, which of them are in the formation, and the lord's power.
void updateGenerals(Player& player);
/// The formation with its fighters' values, as it goes into battle.
LineUp lineUp(const Player& player);
/// The power that lists and rankings show.
Count power(const FighterValues& values);
Count power(const LineUp& side);
