// Equipment and treasures: strengthening, feeding, refining, reforging. The server pushes the changed pieces
// before it replies.
#pragma once

#include <utility>
#include <vector>

#include "game/Network/message.h"

extern Request<Returns<ReplyId>> Packet_GetEquipList;

enum E_STRENGTHEN_TYPE : int { E_STRENGTHEN_TYPE_NORMAL, E_STRENGTHEN_TYPE_AUTO };
/// Strengthens a piece of equipment, in one or more steps. Returns the levels gained at each step.
extern Request<Returns<std::vector<int>>, Grid, E_STRENGTHEN_TYPE>& Packet_StrengthenEquip;
/// Strengthens all equipment at a position of the formation. Returns the slots (from 0) and whether each was
/// strengthened.
extern Request<Returns<std::vector<std::pair<int, bool>>>, Position>& Packet_OneKeyStrengthen;
extern Request<Returns<>, Grid>& Packet_LingBaoStrengthen;

using Food = Grid;
/// Feeds a treasure with up to five others. Unused arguments are -1.
extern Request<Returns<>, Grid, Food, Food, Food, Food, Food> Packet_StrengthenTreasure;
/// Adds a star to a treasure.
extern Request<Returns<>, Grid>& Packet_JingLianTreasure;

/// The proposed change of one attribute of a piece: a list with one number, which may have a fraction. The
/// list is empty if the attribute does not change.
using Reforged = std::vector<double>;
/// Arguments: the piece, how to reforge it (a row of `xilian`, 1 to 3), how often (1, 5 or 10 times). Returns
/// a proposed change for each attribute. The player can accept or reject them all.
extern Request<Returns<std::vector<Reforged>>, Grid, int, int> Packet_EquipXiLian;
/// Accepts the proposed changes of a reforged piece (true) or keeps its old attributes (false).
extern Request<Returns<>, Grid, bool> Packet_EquipXiLianResult;
