// The rules of the formation: when positions and slots open, which generals can be placed, and the best
// equipment for a position. Equipment belongs to the position, not to its general.
#pragma once

#include <vector>

#include "game/Main/Equip/EquipListData.h"
#include "game/Main/Wujiang/GeneralListLogic.h"
#include "game/serverDB/matrix.h"

namespace formation {

using equipment::guardianPosition;
using equipment::slotCount;
inline constexpr int positionCount = 6;

/// What a position or a slot holds. Only the server unlocks them.
enum class Holding { Locked, Empty, Placed };
inline Holding holding(Grid grid) {
    return grid ? Holding::Placed : grid == Grid() ? Holding::Empty : Holding::Locked;
}

/// The lord's level from which a position is open, and the guardian's level from which one of his slots is.
int openingLevel(Position position);
int openingLevel(Slot slot);
int GetHufaCurrentLingBaoNums(int guardianLevel);
/// Tell the player from which level it is open.
void Open_Tip_WuJiang(Position position);
void Open_Tip_Equipt(Slot slot);

/// Whether the lord's own general is at this position. He can never be removed.
bool WujiangIsMainStay(Position position);
/// Whether a position's general can be replaced, and its slots filled. If not, a toast says why.
bool CheckOpenMatrixWujiangList(Position position);
bool CheckOpenMatrixEquipList(Position position);

/// The type of generals that a position accepts.
GeneralType kindFor(Position position);
/// Generals who match the filter and are not in the formation, in the server's order.
std::vector<Grid> GetWujiangTableByType(generals::Filter filter);
/// The position on which ShowMatrix() opens.
Position startPosition(Position named);

struct Placement {
    Grid piece;
    Slot slot;
    bool operator==(const Placement&) const = default;
};
/// The best equipment for a position, without taking anything from other positions. Locked slots stay empty.
std::vector<Placement> GetOneKeyEquipData(Position position);
/// Puts that equipment on in the cache. Does not send the formation.
void equipBest(Position position);

} // namespace formation
