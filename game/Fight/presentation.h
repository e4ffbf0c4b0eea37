// How a skill is shown. A row of `SkillData` names one of fifteen presentations and the effects that it
// plays; each presentation is a way of getting there, whom it reaches, and what it does to them.
#pragma once

#include <optional>
#include <vector>

#include "game/Fight/definitions.h"
#include "game/Fight/effects.h"

namespace fight {

/// How an effect covers those whom the attack hits.
enum EffectTypeTarg : int {
    E_EffectType_OneTarget,       ///< each by himself
    E_EffectType_combination_One, ///< all at once, shown in full on the first
    E_EffectType_combination_All  ///< shown in full on each
};

struct Presentation {
    enum class Carrier { None, Straight, Arc, Hops };
    enum class Deed {
        Hit,
        Wound,  ///< damage or healing over time
        Gain,   ///< a stat, for a while
        Engine, ///< at once
        Shield,
        State, ///< stun or freeze; on a projectile stun or a wound
        Push
    };
    enum class Reach { List, Target }; ///< all that the cast has chosen, or the attacker's present target
    enum class Gift { None, Self, Side, Hit }; ///< who gets the attack's engine besides

    Carrier carrier = Carrier::None;
    Deed deed = Deed::Hit;
    Reach reach = Reach::List;
    Gift gift = Gift::None;
};

/// A skill of this site is meant for its user's own side.
constexpr bool selfSide(Site_Type site) {
    using enum Site_Type;
    return site == Site_Self_Self || site == Site_Self_All || site == Site_Self_Single;
}

/// A row of `SkillData`.
struct SkillRow {
    explicit SkillRow(std::int64_t id);

    std::optional<Presentation> SkillType; ///< none: nothing is shown, and nothing dealt
    EffectTypeTarg ActType;
    EffectId Effectid_bullet; ///< the projectile; where nothing flies, what stays on the target
    EffectId Effectid_hit;
    EffectId Effectid_Buff; ///< what a projectile leaves on the target

    /// The rows that it names.
    std::vector<EffectRow> effects() const;
};

} // namespace fight
