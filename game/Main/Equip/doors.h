// Opens the equipment screens. Other open screens are notified of changes by server_equipDB and
// server_matrixDB.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"
#include "game/Base/modes.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/item.h"

namespace equipment {

/// Opens the details of a piece. `from` decides which buttons are shown. The formation also passes the slot.
bool ShowEquipProperty(Grid equip, E_LAYER_TYPE from, Slot slot = {});
/// Opens the list of pieces that fit a slot of the formation, so that the player can choose one.
bool ShowEquipList(Position position, Slot slot);

/// Shows what the lord got back, besides the price, for selling a piece of this kind. Several of these popups
/// can be open at once.
void CreateStrengthenReturn(Life& opener, const Gains& returns, Count price, E_BAGITEM_TYPE kind);

} // namespace equipment
