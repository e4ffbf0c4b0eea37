// Rules only: ItemBtn.cpp has the dialogs and the requests.
#include "game/Main/Item/ItemLogic.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Main/Wujiang/GeneralLvUpData.h"
#include "game/Rules/costs.h"
#include "game/Rules/things.h"
#include "game/serverDB/equip.h"

namespace bag {

static constexpr TipId poolIsFull{203}, bagsAreFull{503}, lordIsAtTheTop{1459}, joinALegionFirst{1507};

ITEM_BTN_TYPE GetBtnType(ENUM_TYPE_BOX tab, Grid grid) {
    if (CheckBEquipNow(tab)) return ITEM_BTN_TYPE_EQUIP;
    if (tab == ENUM_TYPE_BOX_SP) return ITEM_BTN_TYPE_SPHC;
    if (tab == ENUM_TYPE_BOX_JH) return ITEM_BTN_TYPE_LH;
    if (GetItemCanUse(grid)) return ITEM_BTN_TYPE_USE;
    return GetBCanLHByRuleID(GetGoodsRuleByGrid(grid)) ? ITEM_BTN_TYPE_DANYAO : ITEM_BTN_TYPE_NONE;
}

ItemId keyOf(ItemId box) {
    return GetItemEventType(box) == ItemEvent::Box ? ItemId(GetItemEventParaB(box)) : ItemId();
}

Use decideUse(Grid grid, const Items& items, const MainDataRecord& lord, bool bagsFull) {
    ItemId item = items.GetTempIdByGird(grid);
    Count held = items.GetItemNumberByGrid(grid), most = held;
    if (held < 1 || !GetBCanUseByRuleID(ruleOf(item))) return {.toast = "当前物品不可使用"};

    if (ItemId key = keyOf(item)) {
        most =
            std::min(held, items.GetItemNumberByGrid(items.GetGridByTempIdAndType(key, E_BAGITEM_TYPE_DRUG)));
        if (most < 1) return {.toast = fmt::format("对不起，您的{0}不足，请购买{0}", infoOf(key).name)};
    }
    ItemEvent event = GetItemEventType(item);
    if (event == ItemEvent::Box && bagsFull) return {.tip = bagsAreFull};
    if (event == ItemEvent::Gain) {
        CoinId gain = currencyGained(GetItemEventParaA(item)).coin;
        if (gain == coins::generalExp && lord.GeneralExpPool >= generals::GetGeneralMaxExpPool(lord.level))
            return {.tip = poolIsFull};
        if (gain == coins::lordExp && lord.level >= MAX_PLAYER_LEVEL) return {.tip = lordIsAtTheTop};
        if (gain == coins::legionFunds && !lord.nCorps) return {.tip = joinALegionFirst};
    }
    return {.most = most, .asks = held > 1};
}

bool canSmelt(ItemId item, Grid piece) {
    ConsumeId cost = GetLHCoumeIDByItemID(item);
    return !cost || std::ranges::all_of(GetExpendData(cost, 0, 1, piece), &ConsumeItemData::Enough);
}

std::string GetStrNumBag(ENUM_TYPE_BOX tab) {
    return CheckBEquipNow(tab) ? fmt::format("{}/{}", server_equipDB->size(), MAX_BAG_EQUIP_COUNT)
                               : fmt::format("{}/{}", server_itemDB->size(), MAX_BAG_ITME_COUNT);
}

Grid GetGridByID(int level) {
    for (ItemId pill : GetTabItemIDByDYLv(level))
        if (Grid grid = server_itemDB->GetGridByTempIdAndType(pill, E_BAGITEM_TYPE_DRUG)) return grid;
    return {};
}

} // namespace bag
