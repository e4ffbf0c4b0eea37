// Lasting effects on fighters: damage over time, buffs, shields, stun and freeze. Their time is counted in
// half seconds. However an effect ends, its changes are undone exactly once.
#pragma once

#include <memory>
#include <vector>

#include "game/Fight/effects.h"
#include "game/Fight/rules.h"

namespace fight {

class Battle;
class Combatant;

EffectTarget bodyOf(Combatant& fighter);

/// An effect lasts for the attack's `bufftimes` intervals of `bufftimecd` seconds, each rounded up to half
/// seconds, and then half a second more. Time during casts does not count. The effect ends early if the
/// fighter dies or the wave is decided. The parameter `row` says what it looks like.
class LastingEffects {
public:
    LastingEffects(Battle& battle, const Effects& effects);
    ~LastingEffects();

    /// Deals the attack's damage to the target after each interval, but not immediately.
    void wound(const Attack& attack, Combatant& target, const EffectRow& row);
    void PlayEffect_Prompt_buff_Gain(const Attack& attack, Combatant& target, const EffectRow& row);
    /// Adds a shield, which also ends when hits have used it up. If `bufftimes` is 0, it has no time limit.
    /// If the target already has a shield, that one gets the new amount and keeps its remaining time, but at
    /// its end only the old amount is taken back.
    void PlayEffect_Prompt_buff_xishoudun(const Attack& attack, Combatant& target, const EffectRow& row);
    /// Applies the attack's stun or freeze. If the target already has the same state, its time starts again.
    void control(const Attack& attack, Combatant& target, const EffectRow& row);
    /// Call this when another state replaces the target's stun or freeze: the old effect then ends at its
    /// next tick without changing the new state.
    void displace(const Combatant& target);

    void clear();

private:
    struct Lasting;
    Lasting& start(const Attack& attack, Combatant& target, const EffectRow& row);
    void showState(Lasting& one, const Attack& attack, const EffectRow& row);
    void tick(Lasting& one);
    void end(Lasting& one);

    Battle& battle;
    const Effects& effects;
    std::vector<std::unique_ptr<Lasting>> running; ///< oldest first
};

} // namespace fight
