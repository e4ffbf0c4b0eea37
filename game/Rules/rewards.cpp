// Slots without an id above 0 are empty; those behind them count all the same.
#include "game/Rules/rewards.h"

#include <fmt/format.h>

#include "game/serverDB/DataTable.h"

template <class Kind>
static std::vector<Amount<Kind>> amounts(const DataTable& rows, const DataTable::Key& row,
                                         std::string_view id, std::string_view count, int slots) {
    std::vector<Amount<Kind>> amounts;
    for (int slot = 1; slot <= slots; ++slot)
        if (Kind kind(rows.number(row, fmt::format("{}_{}", id, slot))); kind)
            amounts.push_back({kind, rows.number(row, fmt::format("{}_{}", count, slot))});
    return amounts;
}

Gains GetRewardTable(RewardId reward) {
    const DataTable& rows = table("pointreward");
    return {amounts<CoinId>(rows, reward, "CionID", "Number", 5),
            amounts<ItemId>(rows, reward, "ItemID", "ItemNum", 10)};
}

std::vector<CoinAmount> GetBaseRewardTable(std::int64_t lottery) {
    return amounts<CoinId>(table("lottery"), lottery, "CionID", "Number", 5);
}

std::vector<ItemAmount> getItemTableByDropId(std::int64_t drop, engine::Dice& dice) {
    const DataTable &drops = table("itemdrop"), &groups = table("itemdropgroup");
    /// The slots whose threshold one roll of 1 to 100 reaches.
    auto reached = [&](const DataTable& rows, std::int64_t row, std::string_view value, int slots) {
        std::vector<int> found;
        auto roll = dice.roll(1, 100);
        for (int slot = 1; slot <= slots; ++slot)
            if (rows.number(row, fmt::format("{}_{}", value, slot), -1) >= roll) found.push_back(slot);
        return found;
    };
    auto any = [&](const std::vector<int>& of) { return of[dice.roll(0, std::int64_t(of.size()) - 1)]; };

    // Groups first: those that always drop, then chance.
    auto left = dice.roll(drops.number(drop, "low_limit"), drops.number(drop, "high_limit"));
    std::vector<std::int64_t> chosen;
    for (int slot = 1; slot <= 4; ++slot) {
        auto group = drops.number(drop, fmt::format("must_drop_id_{}", slot));
        if (group < 1) continue;
        chosen.push_back(group);
        if (--left < 1) break;
    }
    if (left > 0)
        if (auto found = reached(drops, drop, "value", 15); !found.empty())
            for (auto picks = std::min(left, std::int64_t(found.size())); picks > 0; --picks)
                chosen.push_back(drops.number(drop, fmt::format("group_id_{}", any(found))));

    std::vector<ItemAmount> items;
    for (auto group : chosen) {
        auto found = reached(groups, group, "item_value", 20);
        if (found.empty()) continue;
        int slot = any(found);
        if (ItemId item(groups.number(group, fmt::format("item_id_{}", slot))); item)
            items.push_back({item, groups.number(group, fmt::format("item_number_{}", slot))});
    }
    return items;
}
