// The rules of the formation: when its places open, who may be placed, and what one touch puts on. Equipment
// belongs to a position, whoever stands there.
#pragma once

#include <vector>

#include "game/Main/Equip/EquipListData.h"
#include "game/Main/Wujiang/GeneralListLogic.h"
#include "game/serverDB/matrix.h"

namespace formation {

using equipment::guardianPosition;
using equipment::slotCount;
inline constexpr int positionCount = 6;

/// What a position or a slot holds. Only the server opens what is locked.
enum class Holding { Locked, Empty, Placed };
inline Holding holding(Grid grid) {
    return grid ? Holding::Placed : grid == Grid() ? Holding::Empty : Holding::Locked;
}

/// The lord's level from which a position is open, and the guardian's from which a slot of his is.
int openingLevel(Position position);
int openingLevel(Slot slot);
int GetHufaCurrentLingBaoNums(int guardianLevel);
/// Tell the lord so.
void Open_Tip_WuJiang(Position position);
void Open_Tip_Equipt(Slot slot);

/// The lord's own general stands there, who never leaves.
bool WujiangIsMainStay(Position position);
/// Whether a position's general may be replaced, and its slots filled; if not, the lord is told why.
bool CheckOpenMatrixWujiangList(Position position);
bool CheckOpenMatrixEquipList(Position position);

/// The kind of generals that a position takes.
GeneralType kindFor(Position position);
/// Those who could be placed and are not, in the server's order.
std::vector<Grid> GetWujiangTableByType(generals::Filter filter);
/// See ShowMatrix.
Position startPosition(Position named);

struct Placement {
    Grid piece;
    Slot slot;
    bool operator==(const Placement&) const = default;
};
/// The best that the general of a position can have without taking from anybody else; nothing for a locked
/// slot.
std::vector<Placement> GetOneKeyEquipData(Position position);
/// Puts these on in the cache. Sends nothing.
void equipBest(Position position);

} // namespace formation
