// Looking into shops and buying there.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<>, int /*shop type*/> Packet_GetShopList;
/// Shop type, shop, cell, count.
extern Request<Gives<>, int, int, Grid, Count> Packet_BuyItem;
/// New goods for the open shop; gives the refreshes left.
extern Request<Gives<Count>, int /*shop type*/> Packet_RefreshShop;
