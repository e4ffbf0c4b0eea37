// The messages of the shops. On a purchase, the server first pushes the changed goods, then replies.
#include "game/Network/packet/shop.h"

#include "game/Network/request.h"
#include "game/serverDB/shop.h"

Request<Returns<>, ShopType> Packet_GetShopList{
    TYPE_C_MS,
    C_MS_SHOPLIST,
    MS_C_SHOPLIST_RETURN,
    {{1060, tip(1060)}, {otherwise, toast("获取商品失败,请重试")}},
    fills(server_shopDB),
    reads};

Request<Returns<>, ShopType, ShopId, GoodsGrid, Count> Packet_BuyItem{
    TYPE_C_MS,
    C_MS_BUYITEM,
    MS_C_BUYITEM_RETURN,
    {{1004, tip(1610)},
     {1005, tip(1611)},
     {1006, tip(1612)},
     {1007, tip(1613)},
     {1008, tip(1614)},
     {1009, tip(1615)},
     {1010, tip(1010)},
     {1026, tip(1621)},
     {1027, tip(1027)},
     {1211, tip(1211)},
     {1212, tip(1212)},
     {1213, tip(1213)},
     {1025, toast("商店商品数量不足")},
     {otherwise, tip(1023)}}};

Request<Returns<Count>, ShopType> Packet_RefreshShop{
    TYPE_C_MS,
    C_MS_REFRSHSHOP,
    MS_C_REFRSHSHOP_RETURN,
    {{1026, tip(1026)}, {1027, tip(1027)}, {1004, tip(1610)}, {1005, tip(1611)}, {1223, tip(1223)}},
    [](Body& body) {
        if (auto left = body.next<Count>(); !body.malformed) server_shopDB.edit().head.RefreshNumber = left;
    }};

/// Updates the changed goods of the open shop. The first two values of the message are unused.
static Push Packet_UpdataShopList(MS_C_UPDATATSHOP_RETURN, [](Body& body) {
    body.skip(2);
    auto goods = body.next<std::vector<Goods>>();
    if (body.malformed || !server_shopDB) return;
    server_shopDB.update([&](ShopRecord& shop) {
        shop.goods.merge(std::move(goods), [](const Goods& one) { return bool(one.Grid); });
    });
});

static Push Packet_ShopOpen(MS_C_SHOP_OPEN, [](Body& body) {
    auto fresh = body.rest<SecretShop>();
    if (body.malformed) return;
    fresh.shown = fresh.open == 0 ? false : fresh.open == 1 ? true : server_ShopOpenDB->shown;
    server_ShopOpenDB.fill(fresh);
});
