// The list is asked for anew; one general is shown as the cache has him.
#include "game/Main/Wujiang/doors.h"

#include "game/Common/door.h"
#include "game/Network/packet/general.h"

namespace generals {

bool ShowGeneralList() {
    return openDoor(
        {.tag = layerWujiangList_Tag, .request = asks(Packet_GetGeneralList), .make = comingSoon("武将")});
}

bool ShowGeneralOpt(Grid, bool) {
    return openDoor({.tag = layerWujiangOperate_Tag, .make = comingSoon("武将培养")});
}

} // namespace generals
