// The limits and costs of strengthening and refining, and the experience that food gives to a treasure.
#pragma once

#include <span>

#include "game/Main/Equip/EquipListData.h"
#include "game/Rules/costs.h"
#include "game/serverDB/lord.h"

namespace equipment {

inline constexpr int mostStars = 10, mostFood = 5;

/// Whether the piece can be strengthened at all.
inline bool CheckBStrengthen(Piece piece) { return piece.row.number("QiangHLimit") >= 1; }
/// Whether the piece can be reforged or, if it is a treasure, refined at all.
inline bool GetBRefine(Piece piece) { return piece.row.number("XiLLimit") >= 1; }

/// The highest level that a piece can ever reach.
inline int GetHighestLvByGrid(Piece piece) { return int(piece.row.number("QiangHLv")); }
/// The highest level that a piece can reach now: a share of the lord's own level.
int GetQHLimitLvByGrid(Piece piece, const MainDataRecord& lord);
bool belowCap(Piece piece, const MainDataRecord& lord);

/// The rows of `consume` with the costs of strengthening (QH) and of refining (JL).
inline ConsumeId GetQHConsumeIDByGrid(Piece piece) { return piece.row.id<ConsumeId>("QiangHConsumeID"); }
inline ConsumeId GetJLConsumeIDByGrid(Piece piece) { return piece.row.id<ConsumeId>("JingLConsumeID"); }

using Costs = std::vector<ConsumeItemData>;
/// What it costs to strengthen, refine or reforge a piece once, and how much of that the lord has. `level` is
/// the piece's level or, for refining, its number of stars.
Costs costsOf(Grid grid, ConsumeId consume, int level);
bool affordable(const Costs& costs, Count times = 1);

/// Whether the lord can strengthen, refine or feed the piece now; if not, he is told why.
bool CheckBCanStrengthen(Grid grid);
bool CheckBCanRefine(Grid treasure);
bool CheckBCanFeed(Grid treasure, std::span<const Grid> food);
/// Whether refining (for a treasure) or reforging is open to the lord; if not, he is told from which level.
bool CheckXLJL(Piece piece);

/// The experience that a treasure needs from its present level to the next; with `ahead` 2, from the next
/// level to the one after it.
Count GetNeedExpByGirdLv(Piece treasure, int ahead = 1);
/// The progress towards the next level, in percent (0 to 100), that a treasure would have if it gained
/// `added` experience.
double GetExpPercentByExp(Piece treasure, Count added);
/// The experience that a treasure gives as food: its base value and the experience of its completed levels,
/// but not its progress towards the next one.
Count GetHeapExpByGrid(Piece food);
Count GetSelecExp(std::span<const Grid> food);
/// The silver that it costs to feed `exp` experience.
inline double feedingSilver(Count exp) { return double(exp) / 5; }
/// Chooses the treasures to feed to `treasure`: the five poorest that fit. If it is one level or less below
/// its present limit, chooses fewer: only enough for about one more level.
std::vector<Grid> GetAutoAddTreasureTable(Grid treasure);

} // namespace equipment
