// Pushes keep the equipment current, so nothing is asked first.
#include "game/Main/Equip/doors.h"

#include "game/Common/door.h"

namespace equipment {

bool ShowEquipProperty(Grid, E_LAYER_TYPE, Slot) {
    return openDoor({.tag = layerEquipProperty_Tag, .make = comingSoon("装备")});
}

bool ShowEquipList(Position, Slot) { return openDoor({.tag = layerEquipMatrix, .make = comingSoon("装备")}); }
bool ShowEquipList() { return openDoor({.tag = layerEquipMatrix, .make = comingSoon("装备")}); }

} // namespace equipment
