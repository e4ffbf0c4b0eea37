// The ways to equipment. Whoever stays below these screens hears of what happened there from the caches of
// the equipment and the formation.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"
#include "game/Base/modes.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/item.h"

namespace equipment {

/// The details of a piece. What they offer depends on where they are opened; the formation names the slot.
bool ShowEquipProperty(Grid equip, E_LAYER_TYPE from, Slot slot = {});
/// The pieces that fit a slot of the formation, to choose one.
bool ShowEquipList(Position position, Slot slot);

/// What the sale of a piece of this kind has brought back beside its price. Several may be open.
void CreateStrengthenReturn(Life& opener, const Gains& returns, Count price, E_BAGITEM_TYPE kind);

} // namespace equipment
