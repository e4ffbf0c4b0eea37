// The messages of the shops. On a purchase, the server first pushes the changed goods, then replies.
#include "game/Network/packet/shop.h"

#include "game/Network/request.h"
#include "game/serverDB/shop.h"

Request<Returns<>, ShopType> Packet_GetShopList{
    TYPE_C_MS,
    C_MS_SHOPLIST,
    MS_C_SHOPLIST_RETURN,
    {{HasNoLegion, tip(1060)}, {otherwise, toast("获取商品失败,请重试")}},
    fills(server_shopDB),
    reads};

Request<Returns<>, ShopType, ShopId, GoodsGrid, Count> Packet_BuyItem{
    TYPE_C_MS,
    C_MS_BUYITEM,
    MS_C_BUYITEM_RETURN,
    {{TooLittleSilver, tip(1610)},
     {TooLittleGold, tip(1611)},
     {LevelTooLowToBuy, tip(1612)},
     {Exhausted, tip(1613)},
     {ShopClosed, tip(1614)},
     {LevelTooLow, tip(1615)},
     {VipTooLow, tip(1010)},
     {TooLittleMoney, tip(1621)},
     {GoodsChanged, tip(1027)},
     {VipTooLowToBuy, tip(1211)},
     {RankTooLowToBuy, tip(1212)},
     {LegionTooLowToBuy, tip(1213)},
     {TooFewGoods, toast("商店商品数量不足")},
     {otherwise, tip(1023)}}};

Request<Returns<Count>, ShopType> Packet_RefreshShop{
    TYPE_C_MS,
    C_MS_REFRSHSHOP,
    MS_C_REFRSHSHOP_RETURN,
    {{TooLittleMoney, tip(1026)},
     {GoodsChanged, tip(1027)},
     {TooLittleSilver, tip(1610)},
     {TooLittleGold, tip(1611)},
     {NoRefreshLeft, tip(1223)}},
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
