// What stays on a fighter for a while: wounds, gains, shields, stun and freeze. Each counts its time in half
// seconds, and however it ends, it takes back what it changed exactly once.
#pragma once

#include <memory>
#include <vector>

#include "game/Fight/effects.h"
#include "game/Fight/rules.h"

namespace fight {

class Battle;
class Combatant;

Body bodyOf(Combatant& fighter);

/// Each lasts for the attack's counts; it ends early when its wearer has fallen or the wave is decided. `row`
/// is what he wears meanwhile.
class LastingEffects {
public:
    LastingEffects(Battle& battle, const Effects& effects);
    ~LastingEffects();

    /// Deals what the attack means for him at each count, and nothing at once.
    void wound(const Attack& attack, Combatant& target, const EffectRow& row);
    void PlayEffect_Prompt_buff_Gain(const Attack& attack, Combatant& target, const EffectRow& row);
    /// Ends too when it is used up; without counts only then. A shield that he has is filled anew and keeps
    /// its time.
    void PlayEffect_Prompt_buff_xishoudun(const Attack& attack, Combatant& target, const EffectRow& row);
    /// Lays the attack's stun or freeze. If he has it already, it begins its count again.
    void control(const Attack& attack, Combatant& target, const EffectRow& row);
    /// Something else takes control of him: what had it goes at its next tick, and leaves him alone.
    void displace(const Combatant& target);

    void clear();

private:
    struct Lasting;
    Lasting& start(const Attack& attack, Combatant& target, const EffectRow& row);
    void wearState(Lasting& one, const Attack& attack, const EffectRow& row);
    void tick(Lasting& one);
    void end(Lasting& one);

    Battle& battle;
    const Effects& effects;
    std::vector<std::unique_ptr<Lasting>> running; ///< the oldest first
};

} // namespace fight
