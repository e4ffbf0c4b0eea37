// Who may wear which piece, and what can be fed to a treasure. Putting on a piece only changes the client's
// formation, which then has to be sent to the server:
//
//     if (CheckBEquip(grid, position, slot)) SendMatrixToServer(life, [this] { remove(); });
#pragma once

#include "game/Main/Equip/EquipListData.h"
#include "game/serverDB/general.h"

namespace equipment {

/// The position of the formation at which a piece is worn; empty if nobody wears it.
Position positionOf(Grid grid);

/// Whether a piece fits this slot of this position.
bool fits(Piece piece, Position position, Slot slot);
/// Whether the general's level reaches the piece's grade.
bool levelReaches(Piece piece, const GeneralRecord& general);
/// Whether the first attributes of two pieces have the same type. The guardian cannot wear two such pieces.
bool sameAttributeType(Piece one, Piece other);

/// Puts a piece on the general at `position`, or tells the lord why he cannot wear it. If another general
/// wears the piece, it is taken from him. The guardian cannot wear two pieces with the same attribute type.
/// Sends nothing to the server.
bool CheckBEquip(Grid grid, Position position, Slot slot);

/// Whether `food` can be fed to `treasure`: it has to be another treasure, for the same slot.
bool feeds(Piece food, Piece treasure);

} // namespace equipment
