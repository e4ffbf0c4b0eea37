// The rules of the shops use only the tables `shop` and `goods`; callers pass how much the lord has bought.
#include "game/Main/Mall/ShopLogic.h"

#include <algorithm>

#include "game/Base/kinds.h"
#include "game/Base/times.h"
#include "game/Rules/costs.h"
#include "game/serverDB/DataTable.h"

namespace shop {

namespace {

/// Shops also use the older numbers 3 and 4 for the currencies of the contest and the legion. In the table
/// `coin`, these numbers mean stamina and endurance.
const Count* balanceOf(CoinId coin, const MainDataRecord& lord) {
    switch (CoinType(coin.value)) {
        case CoinType::Sliver: return &lord.silver;
        case CoinType::Gold: return &lord.gold;
        case CoinType::PVP:
        case CoinType::BiWuMoney: return &lord.BiWu_Prestige;
        case CoinType::Family:
        case CoinType::CorpsPri: return &lord.Family_Prestige;
    }
    return nullptr;
}

} // namespace

Offer GetItemData(ShopId shop, GoodsGrid cell) {
    TableRow row = table("goods").first("ShopID", shop, "GoodsIndexes", cell);
    return {.ItemID = row.id<ItemId>("ItemID"),
            .ConsumptionType = row.id<CoinId>("ConsumptionType"),
            .Number = row.number("Number"),
            .Increment = row.number("Increment"),
            .Max = row.number("Max"),
            .Discount = row.number("Discount", Offer::noDiscount),
            .Reserves = row.number("Reserves"),
            .Conditions = row.number("Conditions"),
            .ConditionsText = row.text("ConditionsText"),
            .TagImg = row.number("TagImg")};
}

/// Limits `bought` to the stock, since the server may send any number.
static Count unitsSold(const Offer& offer, Count bought) {
    return std::max<Count>(0, std::min(bought, offer.Reserves));
}

Count unitsLeft(const Offer& offer, Count bought) { return offer.Reserves - unitsSold(offer, bought); }

Count GetItemCurPrice(const Offer& offer, Count bought) {
    return std::min(offer.Number + offer.Increment * unitsSold(offer, bought), offer.Max);
}

Count discountedPrice(const Offer& offer, Count bought) {
    return discounted(GetItemCurPrice(offer, bought), offer.Discount);
}

TradeData GetTradeData(const Offer& offer, Count bought, Count count, const MainDataRecord& lord) {
    const Count* balance = balanceOf(offer.ConsumptionType, lord);
    if (!balance) return {.CoinType = offer.ConsumptionType};
    Count total = priceOf(count, discountedPrice(offer, bought), offer.Increment, offer.Max);
    return {count, total, total <= *balance, offer.ConsumptionType};
}

Count GetShopRefreshTime(ShopId shop, Count now) {
    TableRow row = table("shop").getDataById(shop);
    for (Count time : row.numbersAcross("RefreshTime#"))
        if (secondsOfDay(time) > now) return secondsOfDay(time);
    return secondsOfDay(row.number("RefreshTime1"));
}

Count GetShopRefreshTimes(ShopId shop) { return table("shop").getDataById(shop).number("RefreshNumber"); }

ConsumeId GetRefreshShopConsumeId(ShopId shop) {
    return table("shop").getDataById(shop).id<ConsumeId>("ConsumptionID");
}

std::string_view GetAnimationAction(ShopType type) {
    switch (type) {
        case ShopType::Mall:
            return "Image/imgres/effectfile/diaochanshangcheng/diaochanshangcheng.ExportJson";
        case ShopType::Contest: return "Image/imgres/effectfile/biwushop/biwushop.ExportJson";
        case ShopType::Legion: return "Image/imgres/effectfile/juntuanshop/juntuanshop.ExportJson";
        case ShopType::Secret: return "Image/imgres/effectfile/pandashop/pandashop.ExportJson";
    }
    return "";
}

} // namespace shop
