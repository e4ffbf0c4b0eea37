// The ways into the shops.
#pragma once

#include "game/serverDB/shop.h"

namespace shop {

/// The city's own shop.
bool ShowMall();
/// The one whose wagon stands in the city for a while.
bool ShowSecretShop();
/// A shop by its kind, from another screen or the legion's town. Given an item, the finger points at it.
bool ShowShopLayers(ShopType type, ItemId item = {});

} // namespace shop
