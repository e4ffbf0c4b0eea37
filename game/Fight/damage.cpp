// The damage of an attack: a base value from attack and defence, changed by one of 26 rules, which the skill
// names. A single roll per target decides whether the hit is critical and whether the skill's additional
// effect occurs. The minimum damage depends on the same roll.
#include "game/Fight/damage.h"

#include <algorithm>
#include <cmath>

#include "game/serverDB/DataTable.h"

namespace fight {

namespace {

constexpr int physical = 1; ///< value of a skill's m_power_type
constexpr double criticalFactor = 1.5;
/// The minimum heal is this fraction of the target's full life, times the skill's ratio.
constexpr double leastHeal = 0.05;
/// If at most this fraction of the caster's life is left, some skills deal double damage.
constexpr double desperateShare = 0.2;
/// Limit for damage and buffs, because buffs can raise each other endlessly.
constexpr double largestAmount = 1e15;

/// The factor for the difference between two fighters in an attribute: 1 percent per point, from 0.5 to 1.5.
double leadFactor(double lead) { return std::clamp((10 + lead * 0.1) * 0.1, 0.5, 1.5); }

double desperateValue(const Blow& blow) {
    return blow.hit() * (blow.caster.m_curblood <= blow.caster.m_allblood * desperateShare ? 2 : 1);
}
double healValue(const Blow& blow) {
    auto& [attack, caster, target, skill, roll, chanceFactor] = blow;
    double heal = (caster.m_gongji - target.m_gongji * 0.5) *
                  leadFactor(target.m_strength - caster.m_strength) * skill.m_ratio;
    heal = std::max(heal, target.m_allblood * leastHeal * skill.m_ratio);
    return -(blow.critical() ? heal * criticalFactor : heal);
}

void nothing(const Blow&) {}
template <DamageState state>
void byChance(const Blow& blow) {
    if (blow.lucky()) blow.setState(state);
}
void shareOfHit(const Blow& blow) { blow.setExtra(blow.hit() * blow.skill.m_paramete * 0.01); }
void hitAgain(const Blow& blow) { blow.setExtra(blow.roll < blow.skill.m_paramete ? blow.hit() : 0); }
void anger(const Blow& blow) { blow.setExtra(std::min(double(blow.target.m_anger), blow.skill.m_paramete)); }
void parameter(const Blow& blow) { blow.setExtra(blow.skill.m_paramete); }
void extraEngine(const Blow& blow) {
    blow.attack.m_iParamDamageType = E_GainType_engine;
    parameter(blow);
}
void stunAndAnger(const Blow& blow) {
    blow.setState(E_DamageState_xuanyun);
    anger(blow);
}
void overTime(const Blow& blow) { blow.setState(E_DamageState_Dot); }
void knockBack(const Blow& blow) {
    if (blow.target.m_State_immune == E_DamageState_jifei)
        blow.attack.m_State = E_DamageState_None;
    else
        byChance<E_DamageState_jifei>(blow);
}
void engineByChance(const Blow& blow) {
    blow.setGain(E_GainType_engine, blow.lucky() ? blow.skill.m_paramete : 0);
}
void defence(const Blow& blow) {
    blow.setLastingGain(E_BuffGainType_wufang, blow.scaled(blow.caster.m_wufang));
}
void shield(const Blow& blow) {
    blow.setLastingGain(E_BuffGainType_xishoudun, blow.scaled(blow.caster.m_allblood));
}
void armour(const Blow& blow) { blow.setLastingGain(E_BuffGainType_jueduifangyu, blow.skill.m_paramete); }
void power(const Blow& blow) {
    blow.setLastingGain(E_BuffGainType_gongji, blow.scaled(blow.caster.m_gongji));
}
void wisdom(const Blow& blow) {
    blow.setLastingGain(E_BuffGainType_zhili, (blow.skill.m_paramete - 1) * blow.caster.m_wisdom);
}

constexpr DamageRule rules[]{
    {1, hitValue, nothing},
    {2, hitValue, byChance<E_DamageState_xuanyun>},
    {3, hitValue, shareOfHit},
    {4, healValue, nothing},
    {5, hitValue, hitAgain},
    {6, hitValue, anger},
    {7, hitValue, anger},
    {8, hitValue, parameter},
    {9, hitValue, parameter},
    {10, hitValue, parameter},
    {11, hitValue, byChance<E_DamageState_bingdong>},
    {12, hitValue, nothing},
    {13, hitValue, shareOfHit},
    {14, desperateValue, nothing},
    {15, hitValue, stunAndAnger},
    {16, hitValue, overTime},
    {17, hitValue, defence},
    {18, hitValue, knockBack},
    {19, hitValue, engineByChance},
    {20, noValue, shield},
    {21, noValue, armour},
    {22, hitValue, extraEngine},
    {23, hitValue, extraEngine},
    {24, hitValue, extraEngine},
    {25, noValue, power},
    {26, noValue, wisdom},
};
constexpr DamageRule unknownRule{0, [](const Blow& blow) { return blow.base(); }, nothing};

} // namespace

double Blow::base() const {
    double value = skill.m_power_type == physical
                       ? (caster.m_gongji - target.m_wufang) * leadFactor(caster.m_attack - target.m_attack)
                       : (caster.m_gongji - target.m_fafang) * leadFactor(caster.m_wisdom - target.m_wisdom);
    if (value <= 0) value = roll % 10 + 1;
    return critical() ? value * criticalFactor : value;
}

void Blow::setGain(BuffGainType kind, double amount) const {
    attack.bBuffGainType = kind;
    attack.bBuffGainVel = std::clamp(amount, -largestAmount, largestAmount);
}

void rollDamage(Attack& attack, const BattleData& record, Strength strength, BattleDice& dice,
                std::span<const DamageRule> others) {
    const FighterData& caster = record.GetTeamData(attack.m_FightPos);
    const Skill& skill = caster.skill(attack.m_iSkillIndex);
    auto among = [&](std::span<const DamageRule> list, DamageRule otherwise) {
        auto found = std::ranges::find(list, skill.m_type, &DamageRule::type);
        return found == list.end() ? otherwise : *found;
    };
    DamageRule rule = among(others, among(rules, unknownRule));

    for (FightPos pos : attack.m_HurtPos) {
        Blow blow{attack,
                  caster,
                  record.GetTeamData(pos),
                  skill,
                  dice.roll(attack.m_FightPos),
                  strength.chanceFactor};
        rule.sideEffect(blow);
        double value = std::floor(rule.value(blow)) * strength.times;
        if (value > 0) value = std::max(1., value + caster.m_add_gongji - blow.target.m_add_fangyu);
        attack.m_Damage.push_back(std::clamp(value, -largestAmount, largestAmount));
    }
}

void OnFightDamageLogic_1(Attack& attack, const BattleData& record, int level, BattleDice& dice) {
    rollDamage(attack, record, {level, double(globalParameter("EngineHurtA", level)) * 0.001}, dice);
}

} // namespace fight
