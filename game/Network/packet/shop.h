// Shops: listing, buying and refreshing their goods.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/shop.h"

extern Request<Returns<>, ShopType> Packet_GetShopList;
extern Request<Returns<>, ShopType, ShopId, GoodsGrid, Count> Packet_BuyItem;
/// Replaces the goods of the open shop. Returns how many refreshes are left.
extern Request<Returns<Count>, ShopType> Packet_RefreshShop;
