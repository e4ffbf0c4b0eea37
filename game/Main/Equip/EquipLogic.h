// Who may wear which piece, and what can be fed to a treasure. Putting on a piece only changes the client's
// formation, which then has to be sent to the server:
//
//     if (CheckBEquip(grid, position, slot)) SendMatrixToServer(life, [this] { remove(); });
#pragma once

#include "game/Main/Equip/EquipListData.h"
#include "game/serverDB/general.h"

namespace equipment {

/// The position of the formation at which a piece is worn; empty if it is not.
Position positionOf(Grid grid);

/// Whether the piece fits this slot of this position.
bool fits(Piece piece, Position position, Slot slot);
/// Whether the general's level reaches the piece's grade.
bool levelReaches(Piece piece, const GeneralRecord& general);
/// Whether the first attributes of both have the same type: the guardian cannot wear two such pieces.
bool sameAttributeType(Piece one, Piece other);

/// Puts a piece on, taking it from its present wearer, or tells the lord why not. Sends nothing.
bool CheckBEquip(Grid grid, Position position, Slot slot);

/// Whether `food` is another treasure, for the same slot.
bool feeds(Piece food, Piece treasure);

} // namespace equipment
