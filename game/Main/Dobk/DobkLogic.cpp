// Fragments are counted in the plunder's cache, not in the bag: the cache also lists fragments that the lord
// does not have yet.
#include "game/Main/Dobk/DobkLogic.h"

#include <algorithm>

#include "game/Main/Item/ItemData.h"
#include "game/Rules/bags.h"
#include "game/Rules/rewards.h"
#include "game/Rules/things.h"

namespace plunder {

std::vector<ItemAmount> GetTabSPData(DOBK_TYPE kind) {
    std::vector<ItemAmount> fragments = server_dobkDB->GetSPData(kind);
    std::erase_if(fragments, [](const ItemAmount& one) { return !bag::rowOf(one.id); });
    std::ranges::stable_sort(
        fragments, std::greater(), [](const ItemAmount& one) { return infoOf(one.id).quality; });
    return fragments;
}

Count GetItemCount(ItemId fragment, DOBK_TYPE kind) {
    const auto& fragments = server_dobkDB->GetSPData(kind);
    auto found = std::ranges::find(fragments, fragment, &ItemAmount::id);
    return found == fragments.end() ? 0 : std::max<Count>(0, found->count);
}

Count GetItemNeedCount(ItemId fragment) { return bag::GetItemEventParaA(fragment); }

Count GetExpendNL() { return globalParameter("Plunder", 1); }

bool roomForRaid() { return !BagEquipIsFull() && !BagItemIsFull(); }
bool CheckBOpenBox() { return roomForRaid() && !BagWJIsFull(); }

std::vector<CoinAmount> GetRewardTabData(DOBK_TYPE kind, ItemId fragment) {
    TableRow row = table("plunderitem").first("Type", int(kind) + 1, "ItemID", fragment);
    return row ? GetBaseRewardTable(row.number("LotteryID")) : std::vector<CoinAmount>();
}

std::vector<ItemAmount> GetTenRewardData(const DobkTryRecord& raid, ItemId fragment) {
    std::vector<ItemAmount> items;
    if (raid.dobkWin) items.push_back({fragment, 1});
    if (!raid.items.empty()) items.push_back(raid.items.front());
    return items;
}

} // namespace plunder
