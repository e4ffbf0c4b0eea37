// These functions are old, but they use the current caches and tables.
#include "game/Retired/CommonFun.h"

#include <algorithm>

#include "engine/stage.h"
#include "game/Main/Item/ItemData.h"
#include "game/Rules/costs.h"
#include "game/Rules/things.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/lord.h"

namespace retired {

namespace {

enum E_ITEM_EVENT_TYPE {
    E_ITEM_EVENT_TYPE_NONE,
    E_ITEM_EVENT_TYPE_DRUG,
    E_ITEM_EVENT_TYPE_BOX,
    E_ITEM_EVENT_TYPE_EQUIPFRAGMENT,
    E_ITEM_EVENT_TYPE_GENERALFRAGMENT,
    E_ITEM_EVENT_TYPE_DANWAN,
    E_ITEM_EVENT_TYPE_GENERAL,
    E_ITEM_EVENT_TYPE_EQUIP,
    E_ITEM_EVENT_TYPE_TREASURE,
};
enum E_DRUG_TYPE {
    E_DRUG_TYPE_MAINEXP = 1,
    E_DRUG_TYPE_GENERALEXP,
    E_DRUG_TYPE_TREASUREEXP,
    E_DRUG_TYPE_LITI,
    E_DRUG_TYPE_NAILI,
    E_DRUG_TYPE_SILVER,
    E_DRUG_TYPE_GOLD,
};
constexpr int highestLevel = 100;
constexpr Position guardian{6};

} // namespace

Count ShopItemValue(ShopId shop, ItemId item, Count count, Count price) {
    TableRow goods = table("goods").first("ShopID", shop, "ItemID", item);
    Count total = priceOf(count, price, goods.number("Increment"), std::max(price, goods.number("Max")));
    auto coin = goods.id<CoinType>("ConsumptionType");
    bool tested = coin == CoinType::Sliver || coin == CoinType::Gold;
    return tested && GetCoinNum(CoinId(Count(coin))) < total ? 0 : total;
}

Count getItemsNum(ItemId item, Owned kind, EquipId improved) {
    Count made = bag::GetItemEventParaA(item);
    switch (kind) {
        case Owned::Item: return server_itemDB->GetItemNumberByTempId(item);
        case Owned::General: return bag::GetItemGridByID(item) ? 1 : 0;
        case Owned::Equipment:
            return std::max(
                0, server_equipDB->GetEquipNumberByTempId(EquipId(made)) - (improved.value == made));
    }
    return 0;
}

std::vector<MatrixSlot> DisSort(std::vector<MatrixSlot> formation) {
    auto rank = [](const MatrixSlot& slot) -> std::pair<int, Count> {
        if (slot.Grid == guardian) return {3, 0};
        if (!slot.generalgrid) return {slot.generalgrid == locked ? 1 : 2, 0};
        GeneralId general = server_generalDB->GetTempIdByGrid(slot.generalgrid);
        return {0, -table("general").getDataById(general).number("dis")};
    };
    std::ranges::reverse(formation); // so that slots of equal rank are returned in reverse order
    std::ranges::stable_sort(formation, {}, rank);
    Count placed = std::ranges::count(formation, 0, [&](const MatrixSlot& slot) { return rank(slot).first; });
    for (Count pick = 0; auto& slot : formation) {
        if (slot.Grid != guardian)
            slot.Grid = Position(pick < placed ? guardian.value - placed + pick : pick - placed + 1);
        ++pick;
    }
    return formation;
}

void PControlPos(std::span<const Control> controls) {
    for (auto [control, off_x, off_y] : controls)
        control->position =
            control->position + engine::Vec{off_x, off_y} - engine::Stage::current().visibleOrigin();
}

int getRowsNum(const engine::RichText& text) { return std::max(0, text.lines() - 1); }

float getRowsHeight(const engine::RichText& text) {
    return text.children().empty() ? 0 : text.children().back()->boundingBox().height;
}

Return_ID Check_Use_BagItem(Grid stack, Count count) {
    const ItemRecord& held = server_itemDB->get(stack);
    Count first = bag::GetItemEventParaA(held.ItemID);
    switch (held.EventType) {
        case E_ITEM_EVENT_TYPE_BOX: {
            ItemId key(bag::GetItemEventParaB(held.ItemID));
            return key && server_itemDB->GetItemNumberByTempId(key) < count
                       ? Return_ID_Error_Key
                       : Return_ID_Success;
        }
        case E_ITEM_EVENT_TYPE_DRUG:
            if (first < E_DRUG_TYPE_MAINEXP || first > E_DRUG_TYPE_GOLD) return Return_ID_Error_Null;
            return first == E_DRUG_TYPE_MAINEXP && server_mainDB->level >= highestLevel
                       ? Return_ID_Error_MAXLEVEL
                       : Return_ID_Success;
        case E_ITEM_EVENT_TYPE_EQUIPFRAGMENT:
        case E_ITEM_EVENT_TYPE_GENERALFRAGMENT:
            if (held.Count < first) return Return_ID_Error_NeedNum;
            return server_mainDB->silver < bag::GetItemEventParaC(held.ItemID)
                       ? Return_ID_Error_Money
                       : Return_ID_Success;
        default: return Return_ID_Error_Null;
    }
}

} // namespace retired
