// Shops: their goods with what the lord has bought of them, purchases and refreshes. New goods come by
// themselves at the shop's hours.
#include <algorithm>

#include "game/Network/packet/login.h"
#include "game/Network/packet/shop.h"
#include "game/Rules/costs.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/shop.h"
#include "server/answers/all.h"
#include "server/world/conditions.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

namespace {

constexpr int secretKind = 4, secretShop = 11;

/// What the lord did in one shop since its goods were new.
struct Visits {
    struct Bought {
        Grid cell;
        Count count = 0;
    };
    int shop = 0;
    Count since = 0;
    Count refreshed = 0;
    std::vector<Bought> bought;

    Count& of(Grid cell) {
        auto found = std::ranges::find(bought, cell, &Bought::cell);
        return (found == bought.end() ? bought.emplace_back(cell) : *found).count;
    }
};

struct Shops {
    static constexpr auto name = "shops";
    std::vector<Visits> visits;
};

} // namespace

template <>
inline constexpr auto wire<Visits::Bought> = std::tuple{&Visits::Bought::cell, &Visits::Bought::count};
template <>
inline constexpr auto wire<Visits> =
    std::tuple{&Visits::shop, &Visits::since, &Visits::refreshed, &Visits::bought};
template <>
inline constexpr auto wire<Shops> = std::tuple{&Shops::visits};

namespace {

int shopOfKind(int kind) { return kind == secretKind ? secretShop : std::clamp(kind, 1, 3); }

/// Names the hours between two deliveries: the day, and how many came today.
Count deliveryOf(const Player& player, int shop) {
    engine::Date now = player.clock.date();
    Count came = 0;
    for (int i = 1; i <= 4; ++i) {
        Count hour = table("shop").number(shop, "RefreshTime" + std::to_string(i));
        came += hour > 0 && now.hour * 100 + now.minute >= hour;
    }
    return today(player) * 10 + came;
}

Visits& visitsOf(Player& player, int shop) {
    auto& all = player.kept<Shops>().visits;
    auto found = std::ranges::find(all, shop, &Visits::shop);
    Visits& visits = found == all.end() ? all.emplace_back(Visits{shop}) : *found;
    if (Count delivery = deliveryOf(player, shop); visits.since != delivery) visits = {shop, delivery};
    return visits;
}

/// Says what a lord lacks who does not meet a condition: rank in the contest, VIP level or level.
int refusalOf(Count condition) { return condition < 111 ? 1212 : condition < 200 ? 1211 : 1009; }

Shop shopFor(Player& player, int kind) {
    int id = shopOfKind(kind);
    Visits& visits = visitsOf(player, id);
    Shop shop{{kind, id, table("shop").number(id, "RefreshNumber") - visits.refreshed, 0,
               kind == secretKind ? 3600 : 0},
              {}};
    for (auto row : table("goods").getArrDataByField("ShopID", id)) {
        Grid cell(table("goods").number(row, "GoodsIndexes"));
        bool open = holds(player, table("goods").number(row, "Conditions"));
        shop.goods.push_back({cell, ItemId(table("goods").number(row, "ItemID")), visits.of(cell), open});
    }
    return shop;
}

/// A discount lowers the first price only; from there prices rise with every unit.
Count totalOf(std::string_view row, Count had, Count count) {
    auto value = [&](const char* column) { return table("goods").number(row, column); };
    Count now = std::min(value("Number") + value("Increment") * had, value("Max"));
    return priceOf(count, rebated(now, value("Discount")), value("Increment"), value("Max"));
}

Reply buy(Player& player, int kind, int, Grid cell, Count count) {
    int id = shopOfKind(kind);
    auto rows = table("goods").getArrDataBy2Field("ShopID", id, "GoodsIndexes", cell);
    if (rows.empty() || count < 1) return refuse(1023);
    auto value = [&](const char* column) { return table("goods").number(rows[0], column); };
    Count& had = visitsOf(player, id).of(cell);
    if (count > value("Reserves") - had) return refuse(1025);
    if (!holds(player, value("Conditions"))) return refuse(refusalOf(value("Conditions")));
    CoinId coin(value("ConsumptionType"));
    if (!player.pay(coin, totalOf(rows[0], had, count))) return refuse(coin == CoinId(2) ? 1005 : 1026);
    had += count;
    give(player, ItemId(value("ItemID")), count);
    player.push(MS_C_UPDATATSHOP_RETURN, 0, 0, shopFor(player, kind).goods);
    return reply();
}

Reply refresh(Player& player, int kind) {
    int id = shopOfKind(kind);
    Visits& visits = visitsOf(player, id);
    Count left = table("shop").number(id, "RefreshNumber") - visits.refreshed;
    if (left < 1) return refuse(1223);
    if (pay(player, price(ConsumeId(table("shop").number(id, "ConsumptionID")), visits.refreshed)))
        return refuse(1026);
    ++visits.refreshed;
    visits.bought.clear();
    player.push(MS_C_UPDATATSHOP_RETURN, 0, 0, shopFor(player, kind).goods);
    return reply(left - 1);
}

} // namespace

void answerShop(Answers& answers) {
    answers.on(Packet_GetShopList,
               [](Player& player, int kind) { return replyFields(shopFor(player, kind)); });
    answers.on(Packet_BuyItem, buy);
    answers.on(Packet_RefreshShop, refresh);
    answers.after(Packet_GetBaseData, [](Player& player) {
        player.push(MS_C_SHOP_OPEN, secretKind, secretShop, player.main.level >= 10);
    });
}
