// Buildings and their offers are rows of `technolog`; the parameters of each are in a row of `effect`. The
// parameters of the mess hall and the charity are the ids of their offers, those of an offer are its reward
// and its cost.
#include "game/Main/Corps/CorpsWelfare/welfare.h"

#include <algorithm>

#include "game/Base/times.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"

namespace legion {

Count GetTimeInterval() {
    return GetScienceEffect(GetScienceInfo(E_SCIENCE_TYPE_CORPS_TREE, 1)).number("EffectPara1");
}

bool isRipe(const WelfareRecord& tree) { return tree.nMaxLimite != 0 && tree.nCurCount == tree.nMaxLimite; }

std::optional<Count> secondsUntilRipe(const WelfareRecord& tree) {
    constexpr double longest = 10'000 * anHour;
    if (tree.nMaxLimite <= 0 || tree.nMoneyCount <= 0 || tree.nCurCount < 0) return {};
    // All missing growth steps take their full time, except the current one: it ends in `nNextTime` seconds.
    double steps = double((tree.nMaxLimite - tree.nCurCount) / tree.nMoneyCount) - 1;
    double seconds = steps * double(GetTimeInterval() * 60) + double(tree.nNextTime);
    if (seconds < 0) return {};
    return Count(std::min(seconds, longest));
}

WelfareOffer GetRewardConsumID(Science_Type building, int level, int tier) {
    Count index = GetScienceEffect(GetScienceInfo(building, level)).number({"EffectPara#", tier});
    TableRow technology = table("technolog").getDataById(index);
    TableRow effect = GetScienceEffect(technology);
    return {technology, effect.id<RewardId>("EffectPara1"), effect.id<ConsumeId>("EffectPara2")};
}

int GetVIPLimit(Science_Type building, int tier) {
    auto function = building == E_SCIENCE_TYPE_CORPS_MESS ? eVipFunction_4 : eVipFunction_3;
    return tier < bestTier ? 0 : int(table("vipfunction").getDataById(function).number("Segment1"));
}

Count GetDonateNum() { return globalParameter("Legio_JuanXian", 4); }

Count timesLeft(const WelfareRecord& state) {
    if (state.t_type == E_SCIENCE_TYPE_CORPS_MESS) return state.nMoneyType == 0;
    return GetDonateNum() - std::clamp<Count>(state.nMoneyType, 0, std::max<Count>(0, GetDonateNum()));
}

} // namespace legion
