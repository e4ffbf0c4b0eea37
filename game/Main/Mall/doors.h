// Opens the shops.
#pragma once

#include "game/serverDB/shop.h"

namespace shop {

/// The city's own shop.
bool ShowMall();
/// The secret shop, whose wagon comes to the city for a limited time.
bool ShowSecretShop();
/// A shop of any type, opened from another screen or the legion's town. If `item` is given, the guide finger
/// points at it.
bool ShowShopLayers(ShopType type, ItemId item = {});

} // namespace shop
