// The slots of rewards are numbered from 0, their rows in the table `wargrid` from 1.
#include "game/Main/CountryReward/CountryRewardData.h"

#include "game/serverDB/DataTable.h"

namespace warrewards {

std::variant<CoinId, ItemId> GetDataByID(int slot) {
    TableRow row = table("wargrid").getDataById(Count(slot) + 1);
    Count coin = row.number("CionID", -1);
    if (coin == 0) return row.id<ItemId>("CionPara");
    return coin > 0 ? CoinId(coin) : CoinId();
}

std::vector<WarReward> pending(std::vector<WarReward> rewards) {
    std::erase_if(rewards, [](const WarReward& one) {
        return one.num <= 0 || !std::visit([](auto id) { return bool(id); }, GetDataByID(one.id));
    });
    return rewards;
}

Gains gainsOf(const std::vector<WarReward>& rewards) {
    Gains gains;
    for (const WarReward& reward : pending(rewards)) {
        auto what = GetDataByID(reward.id);
        if (auto* coin = std::get_if<CoinId>(&what))
            gains.coins.push_back({*coin, reward.num});
        else
            gains.items.push_back({std::get<ItemId>(what), reward.num});
    }
    return gains;
}

} // namespace warrewards
