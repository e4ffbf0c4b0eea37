// Shops: their goods, purchases and refreshes. Each shop gets new goods, of the same kinds, at fixed hours.
// From the lord's level 10 on, the secret shop opens for an hour a day. It opens once more when he reaches
// level 20, 30 and so on up to 80, and has better goods from then on.
#include "game/Network/packet/shop.h"

#include <algorithm>
#include <tuple>

#include "game/Base/kinds.h"
#include "game/Base/times.h"
#include "game/Main/Mall/ShopLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/login.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/conditions.h"
#include "server/world/goods.h"
#include "server/world/legion.h"

using namespace shop;

namespace {

constexpr Count wagonStays = anHour;
constexpr ShopId mall{1}, contestShop{2};
constexpr int firstSecretShop = 11, secretShops = 8, levelsToASecretShop = 10;

/// What the lord has done in a shop since it last got new goods.
struct Visits {
    struct Bought {
        GoodsGrid cell;
        Count count = 0;
    };
    ShopId shop;
    Count until = 0; ///< when the shop gets new goods
    Count refreshed = 0;
    std::vector<Bought> bought = {};

    Count& of(GoodsGrid cell) {
        auto found = std::ranges::find(bought, cell, &Bought::cell);
        return (found == bought.end() ? bought.emplace_back(Bought{cell}) : *found).count;
    }
};

struct Shops {
    static constexpr auto name = "shops";
    std::vector<Visits> visits;

    // The secret shop is a wagon that comes and leaves. This is its latest visit.
    ShopId wagon;
    Count wagonDay = 0;
    Count wagonLeaves = 0; ///< when the wagon leaves; 0 once it has left

    /// The shop as the client knows it. Not saved.
    ShopRecord shown{.head = {.nShopType = {}}, .goods = {}};
};

} // namespace

template <>
inline constexpr auto wire<Visits::Bought> = fields<&Visits::Bought::cell, &Visits::Bought::count>;
template <>
inline constexpr auto wire<Visits> =
    fields<&Visits::shop, &Visits::until, &Visits::refreshed, &Visits::bought>;
template <>
inline constexpr auto wire<Shops> =
    fields<&Shops::visits, &Shops::wagon, &Shops::wagonDay, &Shops::wagonLeaves>;

namespace {

/// Lets the wagon arrive or leave when it is time. Returns whether it did.
bool moveWagon(Player& player) {
    Shops& shops = player.stored<Shops>();
    int reached = std::min(player.main.level / levelsToASecretShop, secretShops);
    ShopId due(firstSecretShop + reached - 1);
    if (reached > 0 && (shops.wagon != due || shops.wagonDay != today(player))) {
        shops.wagon = due;
        shops.wagonDay = today(player);
        shops.wagonLeaves = player.clock.now() + wagonStays;
        return true;
    }
    if (shops.wagonLeaves == 0 || player.clock.now() < shops.wagonLeaves) return false;
    shops.wagonLeaves = 0;
    return true;
}

void pushWagon(Player& player) {
    const Shops& shops = player.stored<Shops>();
    player.push(MS_C_SHOP_OPEN, ShopType::Secret, shops.wagon, shops.wagonLeaves > 0);
}

/// The shop of this type that the lord can use now, or 0.
ShopId shopOf(Player& player, ShopType type) {
    switch (type) {
        case ShopType::Mall: return mall;
        case ShopType::Contest: return contestShop;
        case ShopType::Legion:
            return ShopId(
                Legion::of(player).effect(E_SCIENCE_TYPE_CORPS_SHOP, 1)); // 0 if the legion has no shop yet
        case ShopType::Secret: {
            const Shops& shops = player.stored<Shops>();
            return player.clock.now() < shops.wagonLeaves ? shops.wagon : ShopId();
        }
    }
    return {};
}

Visits& visitsOf(Player& player, ShopId shop) {
    auto& all = player.stored<Shops>().visits;
    auto found = std::ranges::find(all, shop, &Visits::shop);
    Visits& visits = found == all.end() ? all.emplace_back(Visits{shop}) : *found;
    if (!player.secondsUntil(visits.until, aDay)) {
        Count now = secondsOfDay(player.clock.date()), next = GetShopRefreshTime(shop, now);
        visits = {shop, player.clock.now() + next - now + (next > now ? 0 : aDay)};
    }
    return visits;
}

GridList<Goods> goodsOf(Player& player, ShopId shop) {
    Visits& visits = visitsOf(player, shop);
    GridList<Goods> goods;
    for (TableRow row : table("goods").getArrDataByField("ShopID", shop)) {
        auto cell = row.id<GoodsGrid>("GoodsIndexes");
        goods.push_back({cell, row.id<ItemId>("ItemID"), visits.of(cell),
                         meetsCondition(player, row.number("Conditions"))});
    }
    return goods;
}

void pushGoods(Player& player, ShopId shop) {
    ShopRecord& shown = player.stored<Shops>().shown;
    shown.goods = goodsOf(player, shop);
    player.push(MS_C_UPDATATSHOP_RETURN, 0, 0, shown.goods);
}

ShopRecord recordOf(Player& player, ShopType type, ShopId shop) {
    ShopHead head{.nShopType = type,
                  .ShopID = shop,
                  .RefreshNumber = GetShopRefreshTimes(shop) - visitsOf(player, shop).refreshed};
    if (type == ShopType::Secret) head.nTime = player.stored<Shops>().wagonLeaves - player.clock.now();
    return {head, goodsOf(player, shop)};
}

/// The refusal for a lord who does not meet a condition, a row of `condition`. The table lists the conditions
/// for contest ranks first, then those for VIP levels, then those for levels.
Reason reasonFor(Count condition) {
    constexpr Count firstVip = 111, firstLevel = 200;
    return condition < firstVip ? RankTooLowToBuy : condition < firstLevel ? VipTooLowToBuy : LevelTooLow;
}

Reply list(Player& player, ShopType type) {
    ShopId shop = shopOf(player, type);
    if (type == ShopType::Legion && !Legion::of(player)) return refuse(HasNoLegion);
    if (!shop) return refuse(NotForSale);
    return replyFields(player.stored<Shops>().shown = recordOf(player, type, shop));
}

/// Sends the latest shop once more if it has changed, because the lord may still have it open. It may have
/// new goods, he may have reached the VIP level for some of them, or the wagon may have come for another
/// hour.
void updateShown(Player& player) {
    ShopRecord& shown = player.stored<Shops>().shown;
    ShopType type = shown.head.nShopType;
    ShopId shop = shopOf(player, type);
    if (!shop) return;
    ShopRecord now = recordOf(player, type, shop);
    auto sold = [](const ShopRecord& one) {
        return std::tie(one.head.ShopID, one.head.RefreshNumber, one.goods);
    };
    if (sold(now) == sold(shown) && now.head.nTime <= shown.head.nTime) return;
    shown = now;
    player.pushBody(MS_C_SHOPLIST_RETURN, replyFields(shown).body);
}

Reply buy(Player& player, ShopType type, ShopId shop, GoodsGrid cell, Count count) {
    Offer offer = GetItemData(shop, cell);
    ShopId open = shopOf(player, type);
    if (open && shop != open) return refuse(GoodsChanged);
    if (!open || !offer.ItemID || count < 1) return refuse(NotForSale);
    Count& bought = visitsOf(player, shop).of(cell);
    if (count > unitsLeft(offer, bought)) return refuse(TooFewGoods);
    if (!meetsCondition(player, offer.Conditions)) return refuse(reasonFor(offer.Conditions));
    TradeData quote = GetTradeData(offer, bought, count, player.main);
    if (quote.Count != count) return refuse(NotForSale);
    if (!player.pay(quote.CoinType, quote.TotalPrice))
        return refuse(quote.CoinType == coins::gold ? TooLittleGold : TooLittleMoney);
    bought += count;
    give(player, offer.ItemID, count);
    pushGoods(player, shop);
    return reply();
}

Reply refresh(Player& player, ShopType type) {
    ShopId shop = shopOf(player, type);
    if (!shop) return refuse(NotForSale);
    Visits& visits = visitsOf(player, shop);
    Count left = GetShopRefreshTimes(shop) - visits.refreshed;
    if (left < 1) return refuse(NoRefreshLeft);
    if (pay(player, price(GetRefreshShopConsumeId(shop), visits.refreshed))) return refuse(TooLittleMoney);
    ++visits.refreshed;
    visits.bought.clear();
    player.stored<Shops>().shown.head.RefreshNumber = left - 1;
    pushGoods(player, shop);
    return reply(left - 1);
}

} // namespace

static const Feature shopAnswers([](Answers& answers) {
    answers.on(Packet_GetShopList, list);
    answers.on(Packet_BuyItem, buy);
    answers.on(Packet_RefreshShop, refresh);
    answers.after(Packet_GetBaseData, [](Player& player) {
        moveWagon(player);
        pushWagon(player);
    });
    answers.eachSecond([](Player& player) {
        if (moveWagon(player)) pushWagon(player);
        updateShown(player);
    });
});
