// Looking into shops and buying there.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/shop.h"

extern Request<Gives<>, ShopType> Packet_GetShopList;
extern Request<Gives<>, ShopType, ShopId, GoodsGrid, Count> Packet_BuyItem;
/// New goods for the open shop; gives the refreshes left.
extern Request<Gives<Count>, ShopType> Packet_RefreshShop;
