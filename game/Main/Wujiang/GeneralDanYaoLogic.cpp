// The stages of a general's pills count from 0, their rows in `danyao` from 1.
#include "game/Main/Wujiang/GeneralDanYaoLogic.h"

#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Rules/things.h"

namespace generals {

namespace {

TableRow stageRow(int stage) { return table("danyao").getDataById(Count(stage) + 1); }

void add(AttrGains& sums, Count attribute) {
    TableRow bonus = table("attribute").getDataById(attribute);
    auto type = std::size_t(bonus.number("type", -1));
    if (attribute > 0 && type < sums.size()) sums[type] += bonus.number("value");
}

} // namespace

ActiviteState DanYaoItemData::State() const {
    if (taken) return ActiviteState::Activited;
    return step.forLord() == Obstacle::None ? ActiviteState::CanActivite : ActiviteState::NotActivite;
}

DanYaoItemData GetDanYaoItemData(const GeneralRecord& general, int pill) {
    TableRow stage = stageRow(general.danyaoLv);
    DanYaoItemData data;
    data.Index = pill;
    data.DanYaoID = stage.id<ItemId>({"Dan#ItemID", pill});
    data.AttrID = stage.number({"Dan#AttributID", pill});
    data.level = int(stage.number({"Dan#Lv", pill}));
    data.taken = pill <= general.danyaoindex;
    data.bEnoughLv = data.taken || GetGeneralLv(general) >= data.level;
    data.step.cost = stage.id<ConsumeId>({"Dan#ConsumeID", pill});
    if (pill - 1 != general.danyaoindex)
        data.step.obstacle = Obstacle::Order;
    else if (!data.bEnoughLv)
        data.step.obstacle = Obstacle::Level;
    return data;
}

std::string_view GetDanYaoStateText(ActiviteState state) {
    switch (state) {
        case ActiviteState::Activited: return "已激活";
        case ActiviteState::CanActivite: return "可激活";
        case ActiviteState::NotActivite: break;
    }
    return "未激活";
}

Obstacle checkAdvance(const GeneralRecord& general) {
    if (general.danyaoLv >= topStage) return Obstacle::Top;
    return general.danyaoindex < MAX_DANYAO_COUNT ? Obstacle::Order : Obstacle::None;
}

std::string_view GetJinDanIcon(int stage) { return picture(stageRow(stage).id<ImageId>("JDanResID")); }

AttrGains GetJinDanAddValue(int stage) {
    AttrGains sums{};
    for (int slot = 1; slot <= MAX_JINDAN_ATTR_COUNT; ++slot)
        add(sums, stageRow(stage).number({"JDanAttributID-#", slot}));
    return sums;
}

AttrGains GetDanYaoAttrAllValue(int stage, int taken) {
    AttrGains sums{};
    for (int pill = 1; pill <= std::min(taken, MAX_DANYAO_COUNT); ++pill)
        add(sums, stageRow(stage).number({"Dan#AttributID", pill}));
    return sums;
}

} // namespace generals
