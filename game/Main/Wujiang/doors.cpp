// The list of generals is requested each time it opens. A single general is shown from the cache.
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
    // Not openDoor(), which does nothing if the pages are already in front: they may show another general.
    return PushUILayer<GeneralOptLayer>(layerWujiangOperate_Tag, std::move(list));
}

} // namespace generals
