// The list of items is requested each time the bag opens.
#include "game/Main/Item/doors.h"

#include "game/Common/door.h"
#include "game/Main/Item/ItemListLayer.h"
#include "game/Main/Item/ItemLogic.h"
#include "game/Network/packet/item.h"

namespace bag {

static bool showBag(Door::Make make) {
    return openDoor({.tag = layerItemList_Tag, .request = asks(Packet_GetItemList), .make = std::move(make)});
}

bool ShowItemList(ENUM_TYPE_BOX tab, Grid chosen) { return showBag(makes<ItemListLayer>(tab, chosen, true)); }

bool ShowPills(int level) {
    return showBag([level] {
        constexpr TipId noSuchPills{1478};
        Grid pill = GetGridByID(level);
        if (!pill) ShowCommonTips(noSuchPills, {GetDYNameByLv(level)});
        return std::make_unique<ItemListLayer>(ENUM_TYPE_BOX_XH, pill, false);
    });
}

} // namespace bag
