// How a skill is shown. A row of `SkillData` names one of fifteen presentations and the effects to play. A
// presentation combines a kind of projectile (or none), the targets, and what happens to them.
#pragma once

#include <optional>
#include <vector>

#include "game/Fight/definitions.h"
#include "game/Fight/effects.h"

namespace fight {

/// How an attack on several targets is shown. Plain hits are those with `Outcome::Hit`, but without a
/// projectile or an `EngineBonus`.
enum EffectTypeTarg : int {
    E_EffectType_OneTarget, ///< plain hits are shown on each target, without extra layers
    /// Plain hits are shown on each target, with extra layers only on the first. A stun or freeze shows its
    /// hit effect only on the first target. A straight projectile flies only once, for all targets.
    E_EffectType_combination_One,
    E_EffectType_combination_All ///< plain hits are shown on each target, with extra layers
};

struct Presentation {
    enum class Carrier { None, Straight, Arc, Hops };
    enum class Outcome {
        Hit,
        Wound,  ///< damage or healing over time
        Gain,   ///< a buff: raises a value for a while
        Engine, ///< adds engine points, immediately
        Shield,
        State, ///< stun or freeze; with a projectile: stun or damage over time
        Push
    };
    /// The targets: all positions that the attack hits, or only the one that the attacker aims at.
    enum class Reach { List, Target };
    enum class EngineBonus { None, Self, Side, Hit }; ///< who also gets engine points from the attack

    Carrier carrier = Carrier::None;
    Outcome outcome = Outcome::Hit;
    Reach reach = Reach::List;
    EngineBonus engineBonus = EngineBonus::None;
};

/// Whether a skill with this `site` targets the caster's own side.
constexpr bool selfSide(Site_Type site) {
    using enum Site_Type;
    return site == Site_Self_Self || site == Site_Self_All || site == Site_Self_Single;
}

/// A row of `SkillData`.
struct SkillRow {
    explicit SkillRow(std::int64_t id);

    std::optional<Presentation> SkillType; ///< nullopt: the skill shows nothing and has no effect
    EffectTypeTarg ActType;
    EffectId Effectid_bullet; ///< the projectile; for skills without one, the buff or state on the target
    EffectId Effectid_hit;
    EffectId Effectid_Buff; ///< the lasting effect that a projectile causes

    /// All effects that this row names.
    std::vector<EffectRow> effects() const;
};

} // namespace fight
