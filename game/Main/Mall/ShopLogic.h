// What goods cost and when new ones come. The screen quotes by these rules and the server takes by them.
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
    Count Number = 0, Increment = 0, Max = 0; ///< the first price, its rise with each unit bought, its cap
    Count Discount = noDiscount;              ///< thousandths of the price that are charged
    Count Reserves = 0;                       ///< units on sale until new goods come
    Count Conditions = 0;                     ///< a row of `condition`, which the server judges
    std::string_view ConditionsText;          ///< markup
    Count TagImg = 0;                         ///< the mark in its corner, from 1
};
/// A cell without a row offers nothing.
Offer GetItemData(ShopId shop, GoodsGrid cell);

// `bought`: how many of it the lord has bought since the goods were new.

Count unitsLeft(const Offer& offer, Count bought);
/// The price of the next unit, before the discount.
Count GetItemCurPrice(const Offer& offer, Count bought);
/// What is charged for it: never less than 1.
Count discountedPrice(const Offer& offer, Count bought);

struct TradeData {
    ::Count Count = 0;
    ::Count TotalPrice = 0;
    bool Enough = true; ///< the lord can pay it
    CoinId CoinType;
};
/// For several at once. A discount lowers the first price only: from there they rise to the full cap. Nothing
/// is quoted in a currency that shops do not take.
TradeData GetTradeData(const Offer& offer, Count bought, Count count, const MainDataRecord& lord);

/// When new goods come next, after a time of day; both in seconds since midnight. One that is not later is
/// tomorrow's.
Count GetShopRefreshTime(ShopId shop, Count now);
/// How often new goods can be bought until then, and the row of `consume` that tells for how much.
Count GetShopRefreshTimes(ShopId shop);
ConsumeId GetRefreshShopConsumeId(ShopId shop);

/// The figure of a kind's keeper, who rests with "Animation1" and greets with "Animation2"; "" for no kind.
std::string_view GetAnimationAction(ShopType type);

} // namespace shop
