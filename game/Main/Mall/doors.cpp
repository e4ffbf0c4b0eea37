// The goods are requested before the screen opens. In the legion's town, the legion's shop opens on top of
// the open screen, which stays visible.
#include "game/Main/Mall/doors.h"

#include "game/Common/door.h"
#include "game/Common/home.h"
#include "game/Main/Mall/ShopLayer.h"
#include "game/Network/packet/shop.h"

namespace shop {

static bool showBuilding(ShopType type) {
    return openDoor(
        {.tag = layerMall_Tag, .request = asks(Packet_GetShopList, type), .make = makes<ShopLayer>()});
}

bool ShowMall() { return showBuilding(ShopType::Mall); }
bool ShowSecretShop() { return showBuilding(server_ShopOpenDB->type); }

bool ShowShopLayers(ShopType type, ItemId item) {
    return openDoor({.tag = layerShopTag,
                     .request = asks(Packet_GetShopList, type),
                     .make = makes<ShopLayer>(item),
                     .pushed = type != ShopType::Legion || GetCurParent()});
}

} // namespace shop
