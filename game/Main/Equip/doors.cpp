// The server pushes changes of the equipment, so these screens open without a request.
#include "game/Main/Equip/doors.h"

#include "game/Common/door.h"
#include "game/Main/Equip/EquipListLayer.h"
#include "game/Main/Equip/EquipPropertyLayer.h"

namespace equipment {

bool ShowEquipProperty(Grid equip, E_LAYER_TYPE from, Slot slot) {
    return CheckBHaveEquipByGrid(equip) &&
           openDoor({.tag = layerEquipProperty_Tag, .make = makes<EquipPropertyLayer>(equip, from, slot)});
}

bool ShowEquipList(Position position, Slot slot) {
    Purpose purpose{.mode = ENUM_EQUIP_LAYER_OPRATER_TYPE_MATRIX_EQUIP, .position = position, .slot = slot};
    return openDoor({.tag = layerEquipMatrix, .make = makes<EquipListLayer>(purpose)});
}

} // namespace equipment
