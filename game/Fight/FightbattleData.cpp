// The log keeps copies of all attacks and of the list of fighters, so it does not need the battle record
// later.
#include "game/Fight/FightbattleData.h"

namespace fight {

BattleLog::BattleLog(const BattleData& record) {
    for (int side = ownSide; side <= MaxWaves; ++side)
        for (FightPos pos : positionsOf(side))
            if (const FighterData& one = record.GetTeamData(pos); one.m_Serverid > 0 && one.m_TempID > 0)
                listed.push_back({pos, one.m_Serverid, one.m_TempID, one.monster});
}

void BattleLog::SetBattleData(int wave, const Attack& attack) {
    FighterLog& log = logs[wave][attack.m_FightPos];
    double damage = attack.SumDamageList();
    switch (attack.m_iSkillIndex) {
        case SkillSlot::Attack: log.m_attack_Damage += damage; break;
        case SkillSlot::Anger: log.m_skill_Damage += damage; break;
        case SkillSlot::Engine: log.m_engine_Damage += damage; break;
    }
    log.m_all_Damage += damage;
    log.actions.push_back(attack);
}

std::vector<FightDamageStat> BattleLog::GetBattleFight_Damage_Data() const {
    std::vector<FightDamageStat> rows;
    if (logs.empty()) return rows;
    const auto& [wave, fighters] = *logs.rbegin();
    for (FightDamageStat row : listed) {
        if (IsNpc(row.m_PosID) && sideOf(row.m_PosID) != wave) continue;
        if (auto log = fighters.find(row.m_PosID); log != fighters.end())
            row.m_Damage = log->second.m_all_Damage;
        rows.push_back(row);
    }
    return rows;
}

} // namespace fight
