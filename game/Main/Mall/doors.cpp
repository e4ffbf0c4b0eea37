// The goods are asked for first. In the legion's town a shop lies over what is there.
#include "game/Main/Mall/doors.h"

#include "game/Common/door.h"
#include "game/Common/home.h"
#include "game/Network/packet/shop.h"
#include "game/serverDB/shop.h"

namespace shop {

static constexpr int cityShop = 1;

bool ShowMall() {
    return openDoor(
        {.tag = layerMall_Tag, .request = asks(Packet_GetShopList, cityShop), .make = comingSoon("商店")});
}

bool ShowSecretShop() {
    return openDoor({.tag = layerMall_Tag,
                     .request = asks(Packet_GetShopList, server_ShopOpenDB->type),
                     .make = comingSoon("神秘商店")});
}

bool ShowShopLayers(int kind, ItemId) {
    return openDoor({.tag = layerShopTag,
                     .request = asks(Packet_GetShopList, kind),
                     .make = comingSoon("商店"),
                     .pushed = GetCurParent()});
}

} // namespace shop
