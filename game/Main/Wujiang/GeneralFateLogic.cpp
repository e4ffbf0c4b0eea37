// Each general's template refers to a row of `tianming`. Many templates share a row.
#include "game/Main/Wujiang/GeneralFateLogic.h"

#include "game/Main/Wujiang/GeneralBaseData.h"

namespace generals {

static TableRow destinyOf(GeneralId general) {
    return table("tianming").getDataById(rowOf(general).number("TianmingID"));
}

int GetTianMingNeedLv(GeneralId general, int star) {
    return int(destinyOf(general).number({"TMingLv_#", star}));
}

Count GetTianMingAttrId(GeneralId general, int star) {
    return destinyOf(general).number({"MingXingID_#", star});
}

std::string_view GetAttrDes(GeneralId general, int star) {
    return table("attribute").getDataById(GetTianMingAttrId(general, star)).text("des");
}

Step CheckFateUpgrade(const GeneralRecord& general) {
    if (general.Star >= MAX_STAR_COUNT || !destinyOf(general.ItemID)) return {Obstacle::Top};
    int next = std::max(0, general.Star) + 1;
    bool grown = GetGeneralLv(general) >= GetTianMingNeedLv(general.ItemID, next);
    return {grown ? Obstacle::None : Obstacle::Level,
            destinyOf(general.ItemID).id<ConsumeId>({"Consume_Tian#", next})};
}

} // namespace generals
