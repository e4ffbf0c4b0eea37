// What generals are worth: worked out from the design tables, their training and what they wear.
#pragma once

#include "game/Main/Wujiang/GeneralRelationLogic.h"
#include "game/serverDB/battle.h"
#include "server/player.h"

/// Opens the places of the formation that the lord's level and his guardian's allow.
void openPositions(Player& player);
std::vector<generals::RelationData> relationsOf(const Player& player, Grid general);
/// A won battle brings every active relation a tenth of its way.
void solidifyRelations(Player& player);
/// Works out all generals of a lord, who of them stands in the formation, and the lord's power.
void muster(Player& player);
/// The formation as it marches into a battle.
LineUp lineUp(const Player& player);
/// The power that lists and rankings show.
Count power(const FighterValues& values);
Count power(const LineUp& side);
