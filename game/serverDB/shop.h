// The shop that is open, and the state of the secret shop in the main city.
#pragma once

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

enum class ShopType { Mall = 1, Contest, Legion, Secret };

/// One cell of a shop.
struct Goods {
    GoodsGrid Grid;
    ItemId ItemID;
    Count nReserves = 0; ///< how many the lord has bought
    bool is_buy = false; ///< whether the condition for buying is met

    bool operator==(const Goods&) const = default;
};
template <>
inline constexpr auto wire<Goods> = fields<&Goods::Grid, &Goods::ItemID, &Goods::nReserves, &Goods::is_buy>;

struct ShopHead {
    ShopType nShopType = ShopType::Contest;
    ShopId ShopID{1};
    Count RefreshNumber = 0; ///< refreshes left
    Count nNumber = 0;
    Count nTime = 0; ///< seconds until a timed shop closes
};
template <>
inline constexpr auto wire<ShopHead> =
    fields<&ShopHead::nShopType, &ShopHead::ShopID, &ShopHead::RefreshNumber, &ShopHead::nNumber,
           &ShopHead::nTime>;

struct ShopRecord {
    ShopHead head;
    GridList<Goods> goods;
};
template <>
inline constexpr auto wire<ShopRecord> = fields<&ShopRecord::head, &ShopRecord::goods>;

struct SecretShop {
    ShopType type{};
    ShopId shop;
    int open = 0; ///< 0: closed, 1: open; any other value leaves the shop's building in the city as it is
    bool shown = false;
};
template <>
inline constexpr auto wire<SecretShop> = fields<&SecretShop::type, &SecretShop::shop, &SecretShop::open>;

extern ServerCache<ShopRecord> server_shopDB;
extern ServerCache<SecretShop> server_ShopOpenDB;
