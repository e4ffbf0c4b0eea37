// Projectiles, which fly straight, in an arc, or from one target to the next. Path and duration are fixed at
// the start. On arrival a projectile calls `arrived` and is removed; the caller shows the hit and deals the
// damage.
#pragma once

#include <functional>
#include <span>

#include "game/Fight/effects.h"

namespace fight {

/// The path of a straight projectile: the value of `bindbone` in its row. The muzzle is the bone with which
/// the shooter attacks, for example his hand.
enum class Launch {
    Feet,      ///< from the shooter's feet to the target's
    Aimed,     ///< from the muzzle to the target's chest
    Ground,    ///< horizontally at the height of the shooter's feet, from the muzzle's x to the target's
    FromEdge,  ///< from the field's edge behind the shooter to the target's feet
    ToEdge,    ///< from the muzzle's x to the edge behind the target, level with the target's feet
    EdgeToEdge ///< from one edge to the other, level with the target's feet
};

struct Shot {
    EffectRow row;
    const engine::Figure& shooter;
    engine::Vec muzzle;     ///< in the shooter's own coordinates
    bool leftwards = false; ///< flies to the left
    bool inFront = false;   ///< drawn in front of all fighters
    float edge = 0;         ///< x of the field's left edge; the right one is `DefineWidth` further
    float size = 1;         ///< scale, for screens whose figures are larger than in a battle
};

engine::Figure& Create_Bullet_Armature(const Effects& effects, const Shot& shot, EffectTarget target,
                                       std::function<void()> arrived);
/// Flies to the target's feet. If the projectile's animation ends during the flight, the projectile is
/// removed and `arrived` is never called.
engine::Figure& PlayEffect_Bullet_parabolic(const Effects& effects, const Shot& shot, EffectTarget target,
                                            std::function<void()> arrived);
/// Flies from one target to the next, and calls `arrived` with the index of each. There must be at least one
/// target.
engine::Figure& Create_Bullet_Sequence_Armature(const Effects& effects, const Shot& shot,
                                                std::span<const EffectTarget> targets,
                                                std::function<void(std::size_t)> arrived);

} // namespace fight
