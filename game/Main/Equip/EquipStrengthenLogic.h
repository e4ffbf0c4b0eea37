// How far a piece can be strengthened and refined, what a step costs, and how treasures grow on their food.
#pragma once

#include <span>

#include "game/Main/Equip/EquipListData.h"
#include "game/Rules/costs.h"
#include "game/serverDB/lord.h"

namespace equipment {

inline constexpr int mostStars = 10, mostFood = 5;

/// Whether pieces of its kind are ever strengthened, and ever reforged or refined.
inline bool CheckBStrengthen(Piece piece) { return piece.row.number("QiangHLimit") >= 1; }
inline bool GetBRefine(Piece piece) { return piece.row.number("XiLLimit") >= 1; }

/// The level beyond which it never grows.
inline int GetHighestLvByGrid(Piece piece) { return int(piece.row.number("QiangHLv")); }
/// The level to which its lord can bring it now: a share of his own.
int GetQHLimitLvByGrid(Piece piece, const MainDataRecord& lord = *server_mainDB);
bool belowCap(Piece piece, const MainDataRecord& lord = *server_mainDB);

inline ConsumeId GetQHConsumeIDByGrid(Piece piece) { return piece.row.id<ConsumeId>("QiangHConsumeID"); }
inline ConsumeId GetJLConsumeIDByGrid(Piece piece) { return piece.row.id<ConsumeId>("JingLConsumeID"); }

using Costs = std::vector<ConsumeItemData>;
/// What the step from a level or from so many stars costs, beside what the lord has.
Costs costsOf(Grid grid, ConsumeId consume, int level);
bool affordable(const Costs& costs, Count times = 1);

/// Whether the lord can take the next step; if not, he is told why.
bool CheckBCanStrengthen(Grid grid);
bool CheckBCanRefine(Grid treasure);
bool CheckBCanFeed(Grid treasure, std::span<const Grid> food);
/// Reforging or refining, whichever the piece allows, is open to the lord; if not, he is told from when.
bool CheckXLJL(Piece piece);

/// The experience that a treasure needs for its next level, or for the one so many ahead.
Count GetNeedExpByGirdLv(Piece treasure, int ahead = 1);
/// How much of that it would have with some more: 0 to 100.
double GetExpPercentByExp(Piece treasure, Count added);
/// What a treasure is worth as food: its own value and the experience of its full levels, without that of the
/// level that it has begun.
Count GetHeapExpByGrid(Piece food);
Count GetSelecExp(std::span<const Grid> food);
/// The silver that feeding so much experience costs.
inline double feedingSilver(Count exp) { return double(exp) / 5; }
/// The five poorest treasures that it can eat; near the cap no more than it can use.
std::vector<Grid> GetAutoAddTreasureTable(Grid treasure);

} // namespace equipment
