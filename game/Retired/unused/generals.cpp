// Simple lookups in the tables and caches.
#include "game/Retired/unused/generals.h"

#include <fmt/format.h>

#include "game/Common/figures.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralDanYaoLogic.h"
#include "game/Main/Wujiang/GeneralRelationLogic.h"
#include "game/Rules/things.h"

namespace generals {

std::pair<std::string, std::string> GetGenerHeadByGrid(Grid general) {
    return {std::string(GetGeneralHeadIcon(templateOf(general))), GetGeneralColorIcon(templateOf(general))};
}

std::string GetItemColorIcon(ItemId item) {
    return fmt::format("Image/imgres/common/color/item_pz{}.png", infoOf(item).quality); // {} = 1..7
}

ItemId GetItemIDByGeneralID(GeneralId general) {
    return table("item").first("event_para_A", general).id<ItemId>();
}

std::vector<std::pair<int, RelationId>> GetGeneralRelationIdTab(GeneralId general) {
    std::vector<std::pair<int, RelationId>> relations;
    for (int slot = 1; slot <= MAX_RELATION_COUNT; ++slot)
        if (auto relation = rowOf(general).id<RelationId>({"fateID-#", slot}))
            relations.emplace_back(slot, relation);
    return relations;
}

int GetMaxStars(GeneralId general) {
    return int(table("tianming").getDataById(rowOf(general).number("TianmingID")).number("TMingMax"));
}

bool CheckDanYaoState(Grid general, int pill) {
    return GetDanYaoItemData(server_generalDB->get(general), pill).step.forLord() == Obstacle::None;
}

std::string GetConfrimTipText(int stage) { return fmt::format("是否进阶到{}？", GetDanYaoLvText(stage)); }

std::string GetGeneralColorIcon(GeneralId general) {
    return fmt::format("Image/imgres/common/color/wj_pz{}.png", infoOf(general).quality); // {} = 1..7
}

std::unique_ptr<engine::Figure> GetActionByID(GeneralId general) {
    return CreatAnimateByResID(GegAnimationId(general));
}

} // namespace generals
