// All kinds of lasting effects share one struct, with the elapsed time and what has to be undone at the end.
// An effect is removed from `running` before it is undone, so that it cannot be undone twice.
#include "game/Fight/lasting.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <utility>

#include "game/Fight/Battle.h"

using namespace engine;

namespace fight {

struct LastingEffects::Lasting {
    Combatant& target;
    int bufftimes;
    double bufftimecd;

    // What the effect does.
    struct Wound {
        FightPos m_iSource;
        double m_iDamage;
        bool m_EngineSkill;
    };
    std::optional<Wound> wound;
    std::optional<BuffGainType> bBuffGainType;
    double bBuffGainVel = 0;
    bool shield = false;
    bool controls = false; ///< the fighter is stunned or frozen by this effect
    Look iSharder = Look::Normal;
    Aura aura;

    // The effect's progress.
    int counted = 0;   ///< the number of intervals that have passed
    double waited = 0; ///< seconds since the last interval
    /// `m_buff_state_reset`: whether the same state was inflicted again, so that its time starts again.
    /// `displaced`: whether another state has replaced this one.
    bool m_buff_state_reset = false, displaced = false;
    Timer HanderTime;
};

EffectTarget bodyOf(Combatant& fighter) { return {fighter, fighter.m_Mode_Height}; }

LastingEffects::LastingEffects(Battle& battle, const Effects& effects) : battle(battle), effects(effects) {}
LastingEffects::~LastingEffects() = default;

auto LastingEffects::start(const Attack& attack, Combatant& target, const EffectRow& row) -> Lasting& {
    Lasting& one = *running.emplace_back(new Lasting{target, attack.bufftimes, attack.bufftimecd});
    one.iSharder = row.sharder;
    if (row.sharder != Look::Normal) target.setEffectLook(row.sharder);
    one.HanderTime = battle.scheduler.every(G_Fight_BUff_Tick_Time, [this, &one] { tick(one); });
    return one;
}

void LastingEffects::showState(Lasting& one, const Attack& attack, const EffectRow& row) {
    // If the attack sets no duration, the effect ends with the first movement of its figure, or at the next
    // tick if that is earlier.
    std::function<void()> onsetOver;
    if (!attack.bBuffTYpe) onsetOver = [this, &one] { end(one); };
    one.aura = effects.showState(row, bodyOf(one.target), std::move(onsetOver));
}

void LastingEffects::wound(const Attack& attack, Combatant& target, const EffectRow& row) {
    Lasting& one = start(attack, target, row);
    one.wound = {
        attack.m_FightPos, attack.GetHurtDamagebyHitPos(target.m_FightPos), attack.m_bUseingEngineSkill};
    showState(one, attack, row);
}

void LastingEffects::PlayEffect_Prompt_buff_Gain(const Attack& attack, Combatant& target,
                                                 const EffectRow& row) {
    Lasting& one = start(attack, target, row);
    one.bBuffGainType = attack.bBuffGainType;
    one.bBuffGainVel = attack.bBuffGainVel;
    if (one.bBuffGainType)
        battle.record.PalyBuffGain_TeamData(target.m_FightPos, *one.bBuffGainType, one.bBuffGainVel, true);
    one.aura = effects.showGain(row, bodyOf(target));
}

void LastingEffects::PlayEffect_Prompt_buff_xishoudun(const Attack& attack, Combatant& target,
                                                      const EffectRow& row) {
    if (target.data.m_xishoudun > 0) {
        target.data.m_xishoudun = 0;
        if (attack.bBuffGainType)
            battle.record.PalyBuffGain_TeamData(
                target.m_FightPos, *attack.bBuffGainType, attack.bBuffGainVel, true);
        return;
    }
    PlayEffect_Prompt_buff_Gain(attack, target, row);
    Lasting& one = *running.back();
    one.shield = true;
    if (one.bufftimes <= 0) one.bufftimes = std::numeric_limits<int>::max();
}

void LastingEffects::control(const Attack& attack, Combatant& target, const EffectRow& row) {
    DamageState state = attack.m_State;
    if (state == E_DamageState_None) return;
    if (state == target.m_buff_state()) {
        for (auto& one : running)
            if (&one->target == &target && one->controls) one->m_buff_state_reset = true;
        return;
    }
    bool controls = state == E_DamageState_xuanyun || state == E_DamageState_bingdong;
    if (controls) {
        displace(target);
        target.setControlState(state);
    }
    Lasting& one = start(attack, target, row);
    one.controls = controls;
    showState(one, attack, row);
}

void LastingEffects::displace(const Combatant& target) {
    for (auto& one : running)
        if (&one->target == &target && one->controls) {
            one->controls = false;
            one->displaced = true;
        }
}

void LastingEffects::tick(Lasting& one) {
    if (battle.IsShowBlackLayer()) return;
    if (std::exchange(one.m_buff_state_reset, false)) {
        one.counted = 0;
        one.waited = 0;
    }
    if (one.counted >= one.bufftimes || one.displaced || one.target.IsDie() || battle.GetFightEnd() ||
        (one.shield && one.target.data.m_xishoudun <= 0))
        return end(one);
    one.waited += G_Fight_BUff_Tick_Time;
    if (one.waited < one.bufftimecd) return;
    one.waited = 0;
    ++one.counted;
    if (auto wound = one.wound)
        battle.PlayDamage(wound->m_iSource, one.target.m_FightPos, wound->m_iDamage, wound->m_EngineSkill);
}

void LastingEffects::end(Lasting& one) {
    auto place = std::ranges::find(running, &one, &std::unique_ptr<Lasting>::get);
    auto ended = std::move(*place);
    running.erase(place);

    Combatant& target = ended->target;
    if (ended->bBuffGainType)
        battle.record.PalyBuffGain_TeamData(
            target.m_FightPos, *ended->bBuffGainType, ended->bBuffGainVel, false);
    if (ended->controls) target.endControlState();
    if (ended->iSharder != Look::Normal) {
        // Restores the look of another effect that is still running.
        Look look = Look::Normal;
        for (auto& other : running)
            if (&other->target == &target && other->iSharder != Look::Normal) look = other->iSharder;
        target.setEffectLook(look);
    }
    ended->aura.end();
}

void LastingEffects::clear() {
    while (!running.empty()) end(*running.back());
}

} // namespace fight
