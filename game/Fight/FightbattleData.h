// The log of a battle: every attack that was carried out (see skills.h), by wave, and the damage statistics
// for the result screen.
#pragma once

#include <map>
#include <vector>

#include "game/Fight/rules.h"

namespace fight {

/// One fighter in one wave. Damage is counted before shields, and in full even if the target had less life
/// left.
struct FighterLog {
    double m_attack_Damage = 0, m_skill_Damage = 0, m_engine_Damage = 0, m_all_Damage = 0;
    std::vector<Attack> actions;
};
using WaveLog = std::map<FightPos, FighterLog>;

struct FightDamageStat {
    FightPos m_PosID;
    std::int64_t m_Guid = 0;
    std::int64_t m_TempID = 0;
    bool monster = false; ///< m_TempID is a row of `monst`, not of `general`
    double m_Damage = 0;
};

class BattleLog {
public:
    /// The statistics list the fighters that `record` contains now, but none who join the battle later.
    explicit BattleLog(const BattleData& record);

    void SetBattleData(int wave, const Attack& attack);
    /// Both sides in the last wave that had an attack, the player's first; empty if there was none.
    std::vector<FightDamageStat> GetBattleFight_Damage_Data() const;
    const std::map<int, WaveLog>& waves() const { return logs; }

private:
    std::vector<FightDamageStat> listed;
    std::map<int, WaveLog> logs;
};

} // namespace fight
