// What goods cost, and when a shop gets new ones. The built-in server charges by the same rules.
//
//     Offer offer = GetItemData(shop, goods.Grid);
//     GetTradeData(offer, goods.nReserves, 5, lord).TotalPrice      for the next five
#pragma once

#include <string_view>

#include "game/serverDB/lord.h"
#include "game/serverDB/shop.h"

namespace shop {

/// A row of `goods`: what one cell of a shop sells.
struct Offer {
    static constexpr Count noDiscount = 1000;

    ItemId ItemID;
    CoinId ConsumptionType;
    Count Number = 0, Increment = 0, Max = 0; ///< first price, its rise with each unit bought, highest price
    Count Discount = noDiscount;              ///< share of the price that is charged, in thousandths
    Count Reserves = 0;                       ///< units on sale until the shop gets new goods
    Count Conditions = 0;                     ///< a row of `condition`, which the server checks; 0: none
    std::string_view ConditionsText;          ///< the text that explains `Conditions`, with markup
    Count TagImg = 0;                         ///< the corner mark (cornermark.h)
};
/// What a cell of a shop sells; an empty offer if the cell has no row in `goods`.
Offer GetItemData(ShopId shop, GoodsGrid cell);

// `bought`: how many units the lord has bought since the shop last got new goods.

Count unitsLeft(const Offer& offer, Count bought);
/// The price of the next unit, before the discount.
Count GetItemCurPrice(const Offer& offer, Count bought);
/// The price of the next unit after the discount; at least 1.
Count discountedPrice(const Offer& offer, Count bought);

struct TradeData {
    ::Count Count = 0;
    ::Count TotalPrice = 0;
    bool Enough = true; ///< whether the lord can pay `TotalPrice`
    CoinId CoinType;
};
/// The price of `count` units bought at once. The first one costs discountedPrice(), and each further one
/// `Increment` more than the one before, up to `Max`. `Count` and `TotalPrice` are 0 if shops do not accept
/// the currency.
TradeData GetTradeData(const Offer& offer, Count bought, Count count, const MainDataRecord& lord);

/// The time when the shop next gets new goods, after `now`; both in seconds since midnight. If the result is
/// not later than `now`, it is a time of the next day.
Count GetShopRefreshTime(ShopId shop, Count now);
/// How many times the lord may pay to get new goods before the shop changes them by itself. The cost is in
/// the row of `consume` that GetRefreshShopConsumeId() returns.
Count GetShopRefreshTimes(ShopId shop);
ConsumeId GetRefreshShopConsumeId(ShopId shop);

/// The figure of the shopkeeper: "Animation1" is idle, "Animation2" a greeting. "" for an unknown type.
std::string_view GetAnimationAction(ShopType type);

} // namespace shop
