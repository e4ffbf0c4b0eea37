// Everything here is read from the tables, except the state of a cell and the room in the lord's bags.
#include "game/Main/PrisonCell/PrisonCellLogic.h"

#include "game/Rules/bags.h"
#include "game/Rules/costs.h"
#include "game/Rules/rewards.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"

namespace prison {

PrisonCellInfo cellInfo(int cell) {
    TableRow row = table("prison").getDataById(cell);
    return {row.id<ConsumeId>("ConditionPara"), row.number("RewardCondition"), row.id<RewardId>("RewardID"),
            row.text("OPenDesc"), row.id<ImageId>("PrisonBG")};
}

CellState stateOf(const PrisonCellInfo& info, const PrisonCellRecord& record) {
    if (!record.is_open) return CellState::Locked;
    if (record.is_get) return CellState::Claimed;
    return record.cur_num >= info.RewardCondition ? CellState::Claimable : CellState::Collecting;
}

std::optional<Count> GetPrisonConsum(int cell) {
    if (cell <= technologyCells) return {};
    auto costs = GetConsumeTab(cellInfo(cell).ConditionPara);
    if (costs.empty()) return {};
    return costs.front().ItemNeedNum;
}

std::optional<ShownReward> GetRewardInfo(int cell) {
    Gains gains = GetRewardTable(cellInfo(cell).RewardID);
    if (!gains.coins.empty()) return ShownReward{smallIcon(gains.coins[0].id), gains.coins[0].count};
    if (!gains.items.empty()) return ShownReward{infoOf(gains.items[0].id).picture, gains.items[0].count};
    return {};
}

CaptureItems GetPropInfo() {
    return {ItemId(globalParameter("Prison", 4)), ItemId(globalParameter("Prison", 5))};
}

Count GetUseItemInfos(ItemId item) {
    return globalParameter("PrisonDouble", item == GetPropInfo().eye ? 1 : 2);
}
Count GetCellDataByGlobe() { return globalParameter("Prison", 1); }

RewardId GetBoxReward() { return RewardId(globalParameter("PrisonBox", 1)); }

bool CheckBOpenBox() { return !BagItemIsFull() && !BagEquipIsFull() && !BagWJIsFull(); }

} // namespace prison
