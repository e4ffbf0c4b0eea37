// The list is asked for anew; one general is shown as the cache has him.
#include "game/Main/Wujiang/doors.h"

#include "game/Common/door.h"
#include "game/Main/Wujiang/GeneralListLayer.h"
#include "game/Main/Wujiang/GeneralOptLayer.h"
#include "game/Network/packet/general.h"

namespace generals {

bool ShowGeneralList() {
    return openDoor({.tag = layerWujiangList_Tag,
                     .request = asks(Packet_GetGeneralList),
                     .make = makes<GeneralListLayer>()});
}

bool ShowGeneralOpt(Grid general, bool fromFormation, GeneralPos row) {
    BrowseList list(general, row, fromFormation);
    if (!list.GetCurGeneralGrid()) return false;
    // It takes the place of the pages of another, also when those are in front.
    return PushUILayer<GeneralOptLayer>(layerWujiangOperate_Tag, std::move(list));
}

} // namespace generals
