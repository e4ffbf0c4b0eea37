// The log of a battle: every attack that reached its blow, wave by wave, and the statistics that the result
// screen makes of it.
#pragma once

#include <map>
#include <vector>

#include "game/Fight/rules.h"

namespace fight {

/// One fighter in one wave. Damage counts as it was meant, before shields and beyond a death.
struct FighterLog {
    double m_attack_Damage = 0, m_skill_Damage = 0, m_engine_Damage = 0, m_all_Damage = 0;
    std::vector<Attack> actions;
};
using WaveLog = std::map<FightPos, FighterLog>;

struct FightDamageStat {
    FightPos m_PosID;
    std::int64_t m_Guid = 0;
    std::int64_t m_TempID = 0;
    bool monster = false; ///< the template is a row of `monst`, not of `general`
    double m_Damage = 0;
};

class BattleLog {
public:
    /// Those who stand in the record now are the ones whom the statistics list.
    explicit BattleLog(const BattleData& record);

    void SetBattleData(int wave, const Attack& attack);
    /// Both sides of the last wave in which somebody struck, the player's first; nothing when nobody did.
    std::vector<FightDamageStat> GetBattleFight_Damage_Data() const;
    const std::map<int, WaveLog>& waves() const { return logs; }

private:
    std::vector<FightDamageStat> listed;
    std::map<int, WaveLog> logs;
};

} // namespace fight
