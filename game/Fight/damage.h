// What a damage rule is made of, for a battle that has some of its own.
#pragma once

#include <span>

#include "game/Fight/rules.h"

namespace fight {

/// One attack against one of its targets.
struct Blow {
    Attack& attack;
    const FighterData &caster, &target;
    const Skill& skill;
    int roll;
    double chanceFactor; ///< of the engine level

    bool critical() const { return roll < caster.m_Talent.m_crit; }
    bool lucky() const { return roll < skill.m_buffchace * chanceFactor; }

    /// Attack against defence, before the skill's ratio.
    double base() const;
    double hit() const { return base() * skill.m_ratio; }
    /// The size of a gain that grows with one of the caster's values.
    double partOf(double value) const { return (1 + caster.m_level * 0.01) * skill.m_ratio * value; }

    void lasts() const {
        attack.bBuffTYpe = true;
        attack.bufftimes = skill.m_bufftimes;
        attack.bufftimecd = skill.m_buffcd;
    }
    void lays(DamageState state) const {
        attack.m_State = state;
        lasts();
    }
    void gives(BuffGainType kind, double amount) const;
    void lends(BuffGainType kind, double amount) const {
        gives(kind, amount);
        lasts();
    }
    void beside(double value) const { attack.m_iParamDamage = value; }
};

inline double hitValue(const Blow& blow) { return blow.hit(); }
inline double noValue(const Blow&) { return 0; }

struct DamageRule {
    int type;
    double (*value)(const Blow&); ///< what the target takes
    void (*leaves)(const Blow&);  ///< what the attack carries besides
};

struct Strength {
    int times;           ///< on the damage
    double chanceFactor; ///< on the chance of what it leaves
};
/// Appends what each target takes. `others` hold in place of the usual rules of their types.
void rollDamage(Attack& attack, const BattleData& record, Strength strength, BattleDice& dice,
                std::span<const DamageRule> others = {});

} // namespace fight
