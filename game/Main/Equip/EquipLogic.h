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
/// Whether the general has the level that the piece requires (its grade).
bool levelReaches(Piece piece, const GeneralRecord& general);
/// Whether the first attributes of two pieces have the same type. The guardian cannot wear two such pieces.
bool sameAttributeType(Piece one, Piece other);

/// Puts a piece on the general at `position`. If another general wears it, it is taken from him. If the
/// general cannot wear it, tells the lord why and returns false. Sends nothing to the server.
bool CheckBEquip(Grid grid, Position position, Slot slot);

/// Whether `food` can be fed to `treasure`: it has to be another treasure, for the same slot.
bool feeds(Piece food, Piece treasure);

} // namespace equipment
