// The leader has rank 0; the lower a rank, the higher its number. A right belongs to all ranks from `highest`
// down to `lowest`.
#include "game/Main/Corps/CorpsContentData.h"

#include <algorithm>

#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/science.h"

namespace legion {

namespace {

using enum CorpsOfficial;

struct Grant {
    Right right;
    std::string_view words;
    CorpsOfficial lowest, highest = Leader;

    bool holdsFor(CorpsOfficial position) const { return position >= highest && position <= lowest; }
};
constexpr Grant grants[] = {
    {Right::Icon, "修改军团图标", Saintess},
    {Right::Admission, "修改准入条件", Deputy},
    {Right::Notice, "修改军团公告", Saintess},
    {Right::Brief, "修改军团说明", Saintess},
    {Right::Applications, "处理申请列表", Saintess},
    {Right::Expel, "踢出军团成员", Saintess},
    {Right::Research, "研发军团科技", Saintess},
    {Right::Fund, "注资军团科技", Saintess},
    {Right::HandOver, "转交军团长", Leader},
    {Right::AppointDeputy, "任命副将", Leader},
    {Right::AppointSaintess, "任命圣女", Deputy},
    {Right::AppointProtector, "任命护法", Deputy},
    {Right::Disband, "解散军团", Leader},
    {Right::Leave, "离开军团", Member, Deputy},
};

/// The limit that a technology sets at this level. A technology may have several effects, each with a limit
/// of its own; `effect` selects one and counts from 1.
Count capOf(Science_Type type, int level, int effect) {
    return level < 1 ? 0 : GetScienceEffect(GetScienceInfo(type, level), effect).number("EffectPara1");
}

} // namespace

std::string_view nameOf(CorpsOfficial position) {
    switch (position) {
        case Leader: return "将军";
        case Deputy: return "副将";
        case Protector: return "护法";
        case Saintess: return "圣女";
        default: return "帮众";
    }
}

bool may(CorpsOfficial position, Right right) {
    return std::ranges::find(grants, right, &Grant::right)->holdsFor(position);
}

std::vector<std::string_view> GetOfficalControl(CorpsOfficial position) {
    std::vector<std::string_view> rights;
    for (const Grant& grant : grants)
        if (grant.holdsFor(position)) rights.push_back(grant.words);
    return rights;
}

bool canChoosePost(CorpsOfficial viewer, CorpsOfficial post) {
    switch (viewer) {
        case Leader: return true;
        case Deputy: return post > Deputy;
        case Saintess: return post == Protector || post == Member;
        default: return false;
    }
}

Count GetTotalLimitNum(int memberLevel) { return capOf(E_SCIENCE_TYPE_CORPS_MEMBER, memberLevel, 1); }

Count GetOfficalLimitNum(CorpsOfficial post, int officerLevel) {
    if (post == Leader || post == Deputy) return 1;
    Count protectors = capOf(E_SCIENCE_TYPE_CORPS_OFFICER, officerLevel, 1);
    Count saintesses = capOf(E_SCIENCE_TYPE_CORPS_OFFICER, officerLevel, 2);
    if (protectors == 0 || saintesses == 0) return 0; // neither post is open until the level allows both
    return post == Protector ? protectors : saintesses;
}

Officers countOfficers(const std::vector<CorpsMemberRecord>& members) {
    auto holding = [&](CorpsOfficial post) {
        return int(std::ranges::count(members, post, &CorpsMemberRecord::position));
    };
    return {holding(Leader), holding(Deputy), holding(Protector), holding(Saintess)};
}

Count sortValue(const CorpsMemberRecord& member, C_MemberStatus order) {
    return order == C_MemberLastTime         ? member.lastTime
           : order == C_MemberWeekContribute ? member.seven
                                             : member.totalContibute;
}

std::vector<CorpsMemberRecord> sortedBy(std::vector<CorpsMemberRecord> members, C_MemberStatus order) {
    std::ranges::sort(members, std::greater(), [order](auto& one) { return sortValue(one, order); });
    return members;
}

} // namespace legion
