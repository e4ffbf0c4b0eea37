// Shops: their goods with what the lord has bought of them, purchases and refreshes.
#include <algorithm>

#include "game/Common/costs.h"
#include "game/Network/packet/shop.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/shop.h"
#include "server/all.h"

namespace {

/// What the lord has bought since the last refresh, and the refreshes that he has used.
struct Purchases {
    static constexpr auto name = "shops";
    struct Bought { int shop = 0; Grid cell; Count count = 0; };
    struct Refreshed { int shop = 0; Count times = 0; };
    std::vector<Bought> bought;
    std::vector<Refreshed> refreshed;
};

} // namespace

template <>
inline constexpr auto wire<Purchases::Bought> =
    std::tuple{&Purchases::Bought::shop, &Purchases::Bought::cell, &Purchases::Bought::count};
template <>
inline constexpr auto wire<Purchases::Refreshed> = std::tuple{&Purchases::Refreshed::shop, &Purchases::Refreshed::times};
template <>
inline constexpr auto wire<Purchases> = std::tuple{&Purchases::bought, &Purchases::refreshed};

namespace {

int shopOfKind(int kind) { return kind == 4 ? 11 : std::clamp(kind, 1, 3); }

template <class List>
Count& countOf(List& list, auto fits, auto fresh, auto member) {
    auto found = std::find_if(list.begin(), list.end(), fits);
    if (found == list.end()) found = list.insert(list.end(), fresh);
    return (*found).*member;
}
Count& bought(Player& player, int shop, Grid cell) {
    return countOf(player.kept<Purchases>().bought, [&](auto& one) { return one.shop == shop && one.cell == cell; },
                   Purchases::Bought{shop, cell}, &Purchases::Bought::count);
}
Count& refreshed(Player& player, int shop) {
    return countOf(player.kept<Purchases>().refreshed, [&](auto& one) { return one.shop == shop; },
                   Purchases::Refreshed{shop}, &Purchases::Refreshed::times);
}

Shop shopFor(Player& player, int kind) {
    int id = shopOfKind(kind);
    Shop shop{{kind, id, table("shop").number(id, "RefreshNumber") - refreshed(player, id), 0, kind == 4 ? 3600 : 0}, {}};
    for (auto row : table("goods").getArrDataByField("ShopID", id)) {
        Grid cell(table("goods").number(row, "GoodsIndexes"));
        shop.goods.push_back({cell, ItemId(table("goods").number(row, "ItemID")), bought(player, id, cell), true});
    }
    return shop;
}

} // namespace

void answerShop(Answers& answers) {
    answers.on(Packet_GetShopList, [](Player& player, int kind) { return replyFields(shopFor(player, kind)); });

    answers.on(Packet_BuyItem, [](Player& player, int kind, int, Grid cell, Count count) {
        int id = shopOfKind(kind);
        auto rows = table("goods").getArrDataBy2Field("ShopID", id, "GoodsIndexes", cell);
        if (rows.empty() || count < 1) return refuse(1023);
        auto value = [&](const char* column) { return table("goods").number(rows[0], column); };
        Count& had = bought(player, id, cell);
        if (had + count > value("Reserves")) return refuse(1025);
        Count price = 0;
        for (Count i = 0; i < count; ++i)
            price += rebated(std::min(value("Number") + value("Increment") * (had + i), value("Max")), value("Discount"));
        if (!player.pay(CoinId(value("ConsumptionType")), price)) return refuse(1010);
        had += count;
        player.addItem(ItemId(value("ItemID")), count);
        player.push(MS_C_UPDATATSHOP_RETURN, 0, 0, shopFor(player, kind).goods);
        return reply();
    });

    answers.on(Packet_RefreshShop, [](Player& player, int kind) {
        int id = shopOfKind(kind);
        Count left = table("shop").number(id, "RefreshNumber") - refreshed(player, id);
        if (left < 1) return refuse(1026);
        ++refreshed(player, id);
        std::erase_if(player.kept<Purchases>().bought, [&](auto& one) { return one.shop == id; });
        player.push(MS_C_UPDATATSHOP_RETURN, 0, 0, shopFor(player, kind).goods);
        return reply(left - 1);
    });
}
