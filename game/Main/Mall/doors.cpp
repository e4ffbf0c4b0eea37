// The goods are asked for first. In the legion's town its own shop lies over what is there.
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
