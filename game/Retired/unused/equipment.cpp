// The list of all equipment is the formation's equipment picker, opened without a slot to fill.
#include "game/Retired/unused/equipment.h"

#include "game/Base/kinds.h"
#include "game/Common/door.h"
#include "game/Main/Equip/EquipListLayer.h"

namespace equipment {

bool ShowEquipList() { return openDoor({.tag = layerEquipMatrix, .make = makes<EquipListLayer>(Purpose())}); }

int GetUnlockLvNow(Piece piece, int level) {
    for (const Unlock& unlock : GetUnLockValueInfo(piece))
        if (unlock.f_lv > level) return unlock.f_lv;
    return MAX_PLAYER_LEVEL;
}

} // namespace equipment
