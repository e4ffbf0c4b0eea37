// The server stores only how far each relation is solidified. Everything else follows from the formation.
#include "game/Main/Wujiang/GeneralRelationLogic.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Main/Wujiang/GeneralBaseData.h"

namespace generals {

namespace {

bool wears(Grid general, EquipId equip, const Army& army) {
    return std::ranges::any_of(army.matrix.GetEquipListByGeneralGrid(general), [&](Grid worn) {
        return worn && army.equips.GetTempIdByGrid(worn) == equip;
    });
}

std::vector<RelationItemData> GetRelationItemTab(TableRow relation, Grid general, const Army& army) {
    std::vector<RelationItemData> members;
    for (int slot = 1; slot <= MAX_RELATION_ITEM_COUNT; ++slot) {
        RelationItemData member;
        member.ItemId = relation.id<ItemId>({"YFenValue-#", slot});
        member.PieceId = relation.id<ItemId>({"YFenPara-#", slot});
        if (!member.ItemId) continue;
        if (relation.id<RelationType>("YFenTpye-1") == RelationType::General) {
            GeneralId other(member.ItemId.value);
            member.Name = GetGeneralNameByTempId(other);
            member.ShangZhen = army.matrix.IsShangZhen(army.generals.GetGridByTempId(other));
        } else {
            EquipId equip(member.ItemId.value);
            member.Name = table("equipt").getDataById(equip).text("Name");
            member.ShangZhen = wears(general, equip, army);
        }
        members.push_back(member);
    }
    return members;
}

} // namespace

std::string RelationData::Desc() const {
    std::string names;
    for (const RelationItemData& member : EachData)
        names.append(names.empty() ? "" : "，").append(member.Name);
    return fmt::format("与{}同时上场，{}", names, table("attribute").getDataById(attribute).text("des"));
}

std::vector<RelationData> GetRelationData(Grid grid, const Army& army) {
    const GeneralRecord& general = army.generals.get(grid);
    std::vector<RelationData> relations;
    for (int slot = 1; slot <= MAX_RELATION_COUNT; ++slot) {
        TableRow row = table("yuanfen").getDataById(rowOf(general.ItemID).number({"fateID-#", slot}, -1));
        if (!row) continue;
        RelationData relation{
            .Idx = slot,
            .RelationId = row.id<RelationId>(),
            .type = row.id<RelationType>("YFenTpye-1"),
            .RelationName = row.text("YFenName"),
            .attribute = row.number("AttributID-1"),
            .SolidValue = general.GetRelationSolidValue(slot),
            .MaxSolidValue = row.number("Solidify"),
            .EachData = GetRelationItemTab(row, grid, army)};
        if (relation.SolidValue >= relation.MaxSolidValue)
            relation.State = RelationState::Solidified;
        else if (army.matrix.IsShangZhen(grid) &&
                 std::ranges::all_of(relation.EachData, &RelationItemData::ShangZhen))
            relation.State = RelationState::Solidifying;
        relations.push_back(std::move(relation));
    }
    return relations;
}

std::string GetStateText(const RelationData& relation) {
    switch (relation.State) {
        case RelationState::NotActivted: break;
        case RelationState::Solidifying:
            return fmt::format("已激活 固化进度：{}/{}", relation.SolidValue, relation.MaxSolidValue);
        case RelationState::Solidified: return "已固化";
    }
    return "未激活";
}

std::vector<RelationState> SortRelationStateTab(const std::vector<RelationData>& relations) {
    std::vector<RelationState> states;
    for (const RelationData& relation : relations)
        if (relation.State != RelationState::NotActivted) states.push_back(relation.State);
    std::ranges::sort(states, std::greater());
    return states;
}

} // namespace generals
