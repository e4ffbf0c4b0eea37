// Who may wear what, and what a treasure eats. Wearing changes the formation here first; the server hears of
// it when the whole is sent:
//
//     if (CheckBEquip(grid, position, slot)) SendMatrixToServer(life, [this] { remove(); });
#pragma once

#include "game/Main/Equip/EquipListData.h"
#include "game/serverDB/general.h"

namespace equipment {

/// The position of the formation that holds a piece, or none.
Position positionOf(Grid grid);

/// The piece is made for this place.
bool fits(Piece piece, Position position, Slot slot);
/// The general's level reaches the piece's grade.
bool grownInto(Piece piece, const GeneralRecord& general);
/// Their first attributes are of one type: the guardian wears only one of such two.
bool alike(Piece one, Piece other);

/// Puts a piece on, taking it from whoever wears it in that slot; or tells the lord why not. Sends nothing.
bool CheckBEquip(Grid grid, Position position, Slot slot);

/// It is another treasure for the same slot.
bool feeds(Piece food, Piece treasure);

} // namespace equipment
