// Only the server knows whether another technology must be raised first. So stateOf() never returns
// `bukeyanfa`, "cannot be researched".
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"

#include <algorithm>

namespace legion {

TableRow GetScienceInfo(Science_Type type, int level) {
    return table("technolog").first("TechnologyID", type, "TechLv", std::max(level, 1));
}

std::string_view ReturnScienceName(Science_Type type, int level) {
    return GetScienceInfo(type, level).text("TechName");
}

TableRow GetScienceEffect(TableRow technology, int which) {
    return table("effect").getDataById(technology.number({"TechEffID#", which}));
}

Count GetSItemNeedCount(Science_Type type, int level) {
    // A technology at its last level needs no more funding, so its `ConsumeNum` is 0 there. Only that of the
    // headquarters (E_SCIENCE_TYPE_CORPS_TREE) is 10.
    constexpr Count lastOfHeadquarters = 10;
    Count need = std::max<Count>(0, GetScienceInfo(type, level).number("ConsumeNum"));
    return type == E_SCIENCE_TYPE_CORPS_TREE && need == lastOfHeadquarters ? 0 : need;
}

Count GetNeedNum(const ScienceRecord& technology) {
    Count need = GetSItemNeedCount(technology.m_nType, technology.m_nLevel);
    return need - std::clamp<Count>(technology.m_CurAmount, 0, need);
}

bool CheckIsTeach(const ScienceRecord& technology) { return GetNeedNum(technology) > 0; }

ScienceStateType stateOf(const ScienceRecord& technology) {
    if (GetSItemNeedCount(technology.m_nType, technology.m_nLevel) == 0) return ScienceStateType::highest;
    if (technology.m_time > 0) return ScienceStateType::lijiwangcheng;
    return CheckIsTeach(technology) ? ScienceStateType::Zhuzi : ScienceStateType::Yanfa;
}

Count SpeedUpItem::enoughFor(Count seconds) const {
    return minutes > 0 ? std::max<Count>(1, (seconds / 60 + minutes - 1) / minutes) : 1;
}

SpeedUpItem GetSpeedUpDataByID() {
    return {globalParameter("Technology", 1), ItemId(globalParameter("Technology", 2))};
}

} // namespace legion
