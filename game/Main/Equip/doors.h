// The ways to equipment.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/modes.h"

namespace equipment {

/// The details of a piece. What they offer depends on where they are opened; the formation names the slot.
bool ShowEquipProperty(Grid equip, E_LAYER_TYPE from, Slot slot = {});
/// The pieces that fit a slot of the formation, to choose one.
bool ShowEquipList(Position position, Slot slot);

} // namespace equipment
