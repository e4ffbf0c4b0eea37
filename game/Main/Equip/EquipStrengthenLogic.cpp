// The cost of each step is in a row of `consume`. The levels of a treasure cost experience, which it gains by
// being fed.
#include "game/Main/Equip/EquipStrengthenLogic.h"

#include <algorithm>
#include <cmath>

#include "game/Rules/gate.h"
#include "game/Rules/say.h"

namespace equipment {

constexpr TipId atTheCap{101}, noSilver{1003};

static bool refuse(std::string_view why) {
    createTimeLayer(why);
    return false;
}

int GetQHLimitLvByGrid(Piece piece, const MainDataRecord& lord) {
    // The servers divide first, so this does the same to get equal results: 70% of 90 is 62, not 63.
    return int(std::floor(lord.level * (GetHighestLvByGrid(piece) / 100.)));
}

bool belowCap(Piece piece, const MainDataRecord& lord) {
    return std::max(0, GetCurLvByGird(piece)) < GetQHLimitLvByGrid(piece, lord);
}

Costs costsOf(Grid grid, ConsumeId consume, int level) {
    Costs costs = GetExpendData(consume, std::max(0, level), 1, grid);
    for (ConsumeItemData& cost : costs)
        if (cost.ItemId)
            cost.ItemNum = availableToPay(cost.ItemId, grid); // the piece cannot pay for its own step
    return costs;
}

bool affordable(const Costs& costs, Count times) {
    return std::ranges::all_of(
        costs, [times](auto& cost) { return cost.ItemNeedNum * times <= cost.ItemNum; });
}

bool CheckBCanStrengthen(Grid grid) {
    if (!belowCap(grid, *server_mainDB))
        ShowCommonTips(atTheCap, {GetEquipNameByGrid(grid)});
    else if (affordable(costsOf(grid, GetQHConsumeIDByGrid(grid), GetCurLvByGird(grid))))
        return true;
    else if (GetTypeByGrid(grid) == E_BAGITEM_TYPE_LINGBAO)
        createTimeLayer("您的消耗品不足");
    else
        ShowCommonTips(noSilver);
    return false;
}

bool CheckBCanRefine(Grid treasure) {
    int stars = GetStarLvByGrid(treasure);
    if (GetCurLvByGird(treasure) == 0) return refuse("还没有强化过");
    if (stars >= mostStars) return refuse("已达上限");
    return affordable(costsOf(treasure, GetJLConsumeIDByGrid(treasure), stars)) || refuse("消耗物品不足");
}

bool CheckBCanFeed(Grid treasure, std::span<const Grid> food) {
    if (!belowCap(treasure, *server_mainDB)) return refuse("已经达到等级上限");
    if (food.empty()) return refuse("请选择强化消耗");
    bool enough = double(server_mainDB->silver) >= feedingSilver(GetSelecExp(food));
    if (!enough) ShowCommonTips(noSilver);
    return enough;
}

bool CheckXLJL(Piece piece) {
    return GetTypeByGrid(piece) == E_BAGITEM_TYPE_TREASURE
               ? checkUnlocked(eVipFunction_22, "宝物精炼")
               : checkUnlocked(eVipFunction_21, "装备洗练");
}

Count GetNeedExpByGirdLv(Piece treasure, int ahead) {
    auto costs = GetConsumeTab(GetQHConsumeIDByGrid(treasure), std::max(0, GetCurLvByGird(treasure)), ahead);
    return costs.empty() ? 0 : costs.front().ItemNeedNum;
}

double GetExpPercentByExp(Piece treasure, Count added) {
    double need = double(GetNeedExpByGirdLv(treasure)), have = double(treasure.record.exp) + double(added);
    return need > 0 ? std::clamp(have / need * 100, 0., 100.) : 100;
}

Count GetHeapExpByGrid(Piece food) {
    Count worth = std::max<Count>(0, food.row.number("JinLExp"));
    for (int level = 0; level < std::min(GetCurLvByGird(food), MAX_PLAYER_LEVEL); ++level)
        for (const ConsumeSlot& cost : GetConsumeTab(GetQHConsumeIDByGrid(food), level))
            worth += cost.ItemNeedNum;
    return worth;
}

Count GetSelecExp(std::span<const Grid> food) {
    Count worth = 0;
    for (Grid one : food) worth += GetHeapExpByGrid(one);
    return worth;
}

std::vector<Grid> GetAutoAddTreasureTable(Grid treasure) {
    int ahead = GetQHLimitLvByGrid(treasure, *server_mainDB) - GetCurLvByGird(treasure);
    bool nearCap = ahead <= 1;
    Count need = GetNeedExpByGirdLv(treasure, std::clamp(ahead + 1, 1, 2));
    std::vector<Grid> food;
    for (Grid one :
         GetListDataByType(ENUM_TYPE_BOX_TREASURE,
                           {.mode = ENUM_EQUIP_LAYER_OPRATER_TYPE_TREASURE_SLECTED, .target = treasure})) {
        if (CheckBEquipedByGird(one)) continue;
        food.push_back(one);
        if (food.size() == mostFood || (nearCap && GetSelecExp(food) >= need)) break;
    }
    return food;
}

} // namespace equipment
