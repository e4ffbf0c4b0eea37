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
enum class SlotState { Locked, Empty, Placed };
inline SlotState slotState(Grid grid) {
    return grid ? SlotState::Placed : grid == Grid() ? SlotState::Empty : SlotState::Locked;
}

/// The lord's level that opens a position, and the guardian's level that opens one of his slots.
int openingLevel(Position position);
int openingLevel(Slot slot);
/// How many slots are open for a guardian of this level.
int GetHufaCurrentLingBaoNums(int guardianLevel);
/// Tell the player which level opens the position or the slot.
void Open_Tip_WuJiang(Position position);
void Open_Tip_Equipt(Slot slot);

/// Whether the lord's own general is at this position. He can never be removed.
bool WujiangIsMainStay(Position position);
/// Whether the player can replace a position's general. If not, a toast says why.
bool CheckOpenMatrixWujiangList(Position position);
/// Whether a position has a general, so that the player can fill its slots. If not, a toast says so, except
/// during the tutorial.
bool CheckOpenMatrixEquipList(Position position);

/// The type of generals that a position accepts.
GeneralType kindFor(Position position);
/// Generals who match the filter and are not in the formation, in the server's order.
std::vector<Grid> GetWujiangTableByType(generals::Filter filter);
/// The position that the formation's screen shows first. `named` is the argument of ShowMatrix(), where the
/// rule is explained.
Position startPosition(Position named);

struct Placement {
    Grid piece;
    Slot slot;
    bool operator==(const Placement&) const = default;
};
/// The best equipment for a position, without taking anything from other positions. Locked slots stay empty.
std::vector<Placement> GetOneKeyEquipData(Position position);
/// Places the best equipment at a position of the cached formation, as far as CheckBEquip() allows it. Sends
/// nothing to the server.
void equipBest(Position position);

} // namespace formation
