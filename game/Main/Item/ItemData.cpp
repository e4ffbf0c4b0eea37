// Nothing is stored here: every call reads the caches and the tables.
#include "game/Main/Item/ItemData.h"

#include "game/Main/Equip/EquipListData.h"
#include "game/Rules/things.h"
#include "game/serverDB/general.h"

namespace bag {

static ENUM_TYPE_BOX tabOf(E_BAGITEM_TYPE kind) {
    if (kind == E_BAGITEM_TYPE_DRUG) return ENUM_TYPE_BOX_XH;
    bool soul = kind >= E_BAGITEM_TYPE_GENERALFRAGMENT && kind <= E_BAGITEM_TYPE_DANWAN;
    return soul ? ENUM_TYPE_BOX_JH : ENUM_TYPE_BOX_SP;
}

std::string_view GetItemPathByTempID(ItemId item) {
    constexpr ImageId pouch{201};
    std::string_view own = infoOf(item).picture;
    return own.empty() ? picture(pouch) : own;
}

ConsumeId GetLHCoumeIDByItemID(ItemId item) {
    return table("refining").getDataById(item).id<ConsumeId>("LianH_ConsumeID");
}

bool GetBCanUseByRuleID(ItemRule rule) { return table("itemrule").getDataById(rule).number("CANUSE") == 1; }
bool GetBCanLHByRuleID(ItemRule rule) { return table("itemrule").getDataById(rule).number("DISCARD") == 1; }

bool GetBHaveWJ(Grid grid) {
    ItemId made(GetItemEventParaB(GetTempIDByGrid(grid)));
    return GetNumJHunByGird(grid) == 0 || server_generalDB->GetIsHaveWJ(GeneralId(GetItemEventParaA(made)));
}

std::vector<Grid> GetTableDataByType(ENUM_TYPE_BOX tab) {
    if (tab >= ENUM_TYPE_BOX_EQUIP && tab <= ENUM_TYPE_BOX_LINGBAO) return equipment::GetEquipDataByType(tab);
    std::vector<Grid> grids;
    for (const ItemRecord& stack : *server_itemDB)
        if (stack.Type >= E_BAGITEM_TYPE_DRUG && tabOf(stack.Type) == tab) grids.push_back(stack.Grid);
    return grids;
}

std::vector<ItemId> GetTabItemIDByDYLv(int level) {
    std::vector<ItemId> pills;
    for (Count pill : table("danyao").getDataById(level).numbersAcross("Dan#ItemID"))
        pills.emplace_back(pill);
    return pills;
}

std::string_view GetDYNameByLv(int level) { return table("danyao").getDataById(level).text("JDanName"); }

} // namespace bag
