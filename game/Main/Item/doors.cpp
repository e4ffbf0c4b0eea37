// The items are asked for anew each time.
#include "game/Main/Item/doors.h"

#include "game/Common/door.h"
#include "game/Network/packet/item.h"

namespace bag {

bool ShowItemList(ENUM_TYPE_BOX, Grid) {
    return openDoor(
        {.tag = layerItemList_Tag, .request = asks(Packet_GetItemList), .make = comingSoon("背包")});
}

bool ShowPills(int) {
    return openDoor(
        {.tag = layerItemList_Tag, .request = asks(Packet_GetItemList), .make = comingSoon("背包")});
}

} // namespace bag
