// Rows list rewards in numbered slots. A slot is empty unless its id is above 0. The slots after an empty one
// may still be used.
#include "game/Rules/rewards.h"

#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"

template <class Kind>
static std::vector<Amount<Kind>> amounts(TableRow row, const char* id, const char* count, int slots) {
    std::vector<Amount<Kind>> amounts;
    for (int slot = 1; slot <= slots; ++slot)
        if (Kind kind(row.number({id, slot})); kind) amounts.push_back({kind, row.number({count, slot})});
    return amounts;
}

Gains GetRewardTable(RewardId reward) {
    TableRow row = table("pointreward").getDataById(reward);
    return {
        amounts<CoinId>(row, "CionID_#", "Number_#", 5), amounts<ItemId>(row, "ItemID_#", "ItemNum_#", 10)};
}

std::vector<CoinAmount> GetBaseRewardTable(std::int64_t lottery) {
    return amounts<CoinId>(table("lottery").getDataById(lottery), "CionID_#", "Number_#", 5);
}

std::vector<ItemAmount> getItemTableByDropId(std::int64_t drop, engine::Dice& dice) {
    TableRow drops = table("itemdrop").getDataById(drop);
    /// Rolls 1 to 100 once, and returns all slots whose value is at least the number rolled.
    auto reached = [&](TableRow row, const char* value, int slots) {
        std::vector<int> found;
        auto roll = dice.roll(1, 100);
        for (int slot = 1; slot <= slots; ++slot)
            if (row.number({value, slot}, -1) >= roll) found.push_back(slot);
        return found;
    };
    auto any = [&](const std::vector<int>& of) { return of[dice.roll(0, std::int64_t(of.size()) - 1)]; };

    // First choose groups: those that always drop, then random ones.
    auto left = dice.roll(drops.number("low_limit"), drops.number("high_limit"));
    std::vector<std::int64_t> chosen;
    for (int slot = 1; slot <= 4; ++slot) {
        auto group = drops.number({"must_drop_id_#", slot});
        if (group < 1) continue;
        chosen.push_back(group);
        if (--left < 1) break;
    }
    if (left > 0)
        if (auto found = reached(drops, "value_#", 15); !found.empty())
            for (auto picks = std::min(left, std::int64_t(found.size())); picks > 0; --picks)
                chosen.push_back(drops.number({"group_id_#", any(found)}));

    std::vector<ItemAmount> items;
    for (auto id : chosen) {
        TableRow group = table("itemdropgroup").getDataById(id);
        auto found = reached(group, "item_value_#", 20);
        if (found.empty()) continue;
        int slot = any(found);
        if (ItemId item(group.number({"item_id_#", slot})); item)
            items.push_back({item, group.number({"item_number_#", slot})});
    }
    return items;
}

const GainedCurrency& currencyGained(Count kind) {
    static const std::vector<GainedCurrency> all{
        {coins::lordExp},
        {coins::generalExp, "武将经验"},
        {coins::treasureExp, "宝物经验"},
        {coins::stamina, "体力"},
        {coins::endurance, "耐力"},
        {coins::silver, "银币"},
        {coins::gold, "金币"},
        {coins::starSouls, "星魂"},
        {coins::contestFame, "比武声望"},
        {coins::contribution, "军团贡献"},
        {coins::legionFunds, "军团银币"},
        {coins::warFame, "国战声望"},
        {coins::countryExp, "国家经验"},
        {coins::countryExpByLegion, "国家经验"},
    };
    return nthOrEmpty(all, kind);
}
