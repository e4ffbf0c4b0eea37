// The types that define a damage rule. Other kinds of battle, such as the card battle, use them to replace
// some of the usual rules.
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
    double chanceFactor; ///< multiplies the chance of the skill's additional effect

    bool critical() const { return roll < caster.m_Talent.m_crit; }
    bool lucky() const { return roll < skill.m_buffchace * chanceFactor; }

    /// The damage from attack and defence, before the skill's ratio.
    double base() const;
    double hit() const { return base() * skill.m_ratio; }
    /// The amount of a buff, in proportion to one of the caster's values.
    double scaled(double value) const { return (1 + caster.m_level * 0.01) * skill.m_ratio * value; }

    void setDuration() const {
        attack.bBuffTYpe = true;
        attack.bufftimes = skill.m_bufftimes;
        attack.bufftimecd = skill.m_buffcd;
    }
    void setState(DamageState state) const {
        attack.m_State = state;
        setDuration();
    }
    void setGain(BuffGainType kind, double amount) const;
    void setLastingGain(BuffGainType kind, double amount) const {
        setGain(kind, amount);
        setDuration();
    }
    void setExtra(double value) const { attack.m_iParamDamage = value; }
};

inline double hitValue(const Blow& blow) { return blow.hit(); }
inline double noValue(const Blow&) { return 0; }

struct DamageRule {
    int type;
    double (*value)(const Blow&); ///< the damage to the target; negative: a heal
    /// Sets what the attack does besides its damage: a state, a buff or extra engine points.
    void (*sideEffect)(const Blow&);
};

struct Strength {
    int times;           ///< multiplies the damage
    double chanceFactor; ///< multiplies the chance of the skill's additional effect
};
/// Appends the damage for each target to the attack. Rules in `others` replace the usual rules of the same
/// types.
void rollDamage(Attack& attack, const BattleData& record, Strength strength, BattleDice& dice,
                std::span<const DamageRule> others = {});

} // namespace fight
