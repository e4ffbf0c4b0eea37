// Opens the shops.
#pragma once

#include "game/serverDB/shop.h"

namespace shop {

/// Opens the city's ordinary shop.
bool ShowMall();
/// Opens the secret shop, whose wagon comes to the city for a limited time.
bool ShowSecretShop();
/// Opens a shop of any type, from another screen or the legion's town. If `item` is given, the guide finger
/// points at it.
bool ShowShopLayers(ShopType type, ItemId item = {});

} // namespace shop
