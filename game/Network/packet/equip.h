// Equipment and treasures: strengthening, feeding, refining, reforging. What changes is pushed before the
// answer.
#pragma once

#include <utility>
#include <vector>

#include "game/Network/message.h"

extern Request<Gives<ReplyId>> Packet_GetEquipList;

enum E_STRENGTHEN_TYPE : int { E_STRENGTHEN_TYPE_NORMAL, E_STRENGTHEN_TYPE_AUTO };
/// Gives the levels gained at each step.
extern Request<Gives<std::vector<int>>, Grid, E_STRENGTHEN_TYPE>& Packet_StrengthenEquip;
/// All that is worn at a position. Gives slots (from 0) and whether they were strengthened.
extern Request<Gives<std::vector<std::pair<int, bool>>>, Position>& Packet_OneKeyStrengthen;
extern Request<Gives<>, Grid>& Packet_LingBaoStrengthen;

/// Feeds a treasure with up to five others; -1 stands for an empty place.
using Food = Grid;
extern Request<Gives<>, Grid, Food, Food, Food, Food, Food> Packet_StrengthenTreasure;
/// One more star for a treasure.
extern Request<Gives<>, Grid>& Packet_JingLianTreasure;

/// The proposed change of an attribute line, which may have a fraction; some lines get none.
using Reforged = std::vector<double>;
/// Plan 1 to 3, 1, 5 or 10 times. Gives a proposal for each attribute line, for the player to take or leave.
extern Request<Gives<std::vector<Reforged>>, Grid, int, int> Packet_EquipXiLian;
/// Takes the proposals (true) or keeps the old bonuses.
extern Request<Gives<>, Grid, bool> Packet_EquipXiLianResult;
