// Everything that only needs the record: who is alive, drops, stars and buffs.
#include "game/Fight/record.h"

#include <algorithm>
#include <utility>

namespace fight {

const FighterData& BattleData::GetTeamData(FightPos pos) const {
    return IsHufa(pos) ? m_HufaData.at(std::size_t(sideOf(pos))) : m_TeamData.at(std::size_t(pos.value - 1));
}

FighterData& BattleData::GetTeamData(FightPos pos) {
    return const_cast<FighterData&>(std::as_const(*this).GetTeamData(pos));
}

bool BattleData::IsUser(FightPos pos) const {
    return pos && pos.value <= std::ssize(m_TeamData) && GetTeamData(pos);
}

bool BattleData::IsDie(FightPos pos) const { return !IsUser(pos) || !GetTeamData(pos).alive(); }

std::vector<FightPos> BattleData::living(int side) const {
    std::vector<FightPos> found;
    for (FightPos pos : positionsOf(side))
        if (!IsDie(pos)) found.push_back(pos);
    return found;
}

std::span<const ItemAmount> BattleData::GetFightDropList(FightPos pos) const {
    auto entry = pos.value - fighterAt(1, 1).value;
    if (entry < 0 || entry >= std::ssize(m_dropList)) return {};
    return m_dropList[std::size_t(entry)];
}

int BattleData::GetBattleFight_Star() const {
    constexpr int allStars = 3;
    auto fallen =
        std::ranges::count_if(positionsOf(ownSide), [&](FightPos pos) { return IsUser(pos) && IsDie(pos); });
    return std::max(0, allStars - int(fallen));
}

void BattleData::PalyBuffGain_TeamData(FightPos pos, BuffGainType kind, double amount, bool apply) {
    FighterData& one = GetTeamData(pos);
    double change = apply ? amount : -amount;
    auto neverBelowZero = [&](double& value) { value = std::max(0., value + change); };
    switch (kind) {
        case E_BuffGainType_gongji: one.m_gongji += change; break;
        case E_BuffGainType_wufang: one.m_wufang += change; break;
        case E_BuffGainType_fafang: one.m_fafang += change; break;
        case E_BuffGainType_mingzhong: one.m_mingzhong += change; break;
        case E_BuffGainType_baoji: one.m_Talent.m_crit += change; break;
        case E_BuffGainType_duoshan: one.m_Talent.m_duoshan += change; break;
        case E_BuffGainType_shipo: one.m_Talent.m_penetrate += change; break;
        case E_GainType_engine: one.m_engine = std::min(UseMaxEngine, one.m_engine + Count(change)); break;
        case E_BuffGainType_xishoudun: neverBelowZero(one.m_xishoudun); break;
        case E_BuffGainType_jueduifangyu: neverBelowZero(one.m_add_fangyu); break;
        case E_BuffGainType_zhili: neverBelowZero(one.m_wisdom); break;
    }
}

} // namespace fight
