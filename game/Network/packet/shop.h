// Shops: listing, buying and refreshing their goods.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/shop.h"

extern Request<Gives<>, ShopType> Packet_GetShopList;
extern Request<Gives<>, ShopType, ShopId, GoodsGrid, Count> Packet_BuyItem;
/// Replaces the goods of the open shop. Gives how many refreshes are left.
extern Request<Gives<Count>, ShopType> Packet_RefreshShop;
