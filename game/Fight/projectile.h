// What flies: straight, in an arc, or from one target to the next. Where it goes and how long it takes is
// fixed when it starts; it tells when it arrives, and goes. Hit figures and damage are the caller's.
#pragma once

#include <functional>
#include <span>

#include "game/Fight/effects.h"

namespace fight {

/// The way of a straight projectile: the `bindbone` of its row.
enum class Launch {
    Feet,      ///< from the shooter's feet to the target's
    Aimed,     ///< from the muzzle to his chest
    Ground,    ///< from under the muzzle, along the shooter's line
    FromEdge,  ///< from the edge behind the shooter to the target's feet
    ToEdge,    ///< from the muzzle, along the target's line, to the edge behind him
    EdgeToEdge ///< along the target's line
};

struct Shot {
    EffectRow row;
    const engine::Figure& shooter;
    engine::Vec muzzle;     ///< in the shooter's own coordinates
    bool leftwards = false; ///< at the side that stands on the left
    bool lifted = false;    ///< in front of all fighters
    float edge = 0;         ///< the left one of the stretch that is fought on, which is `DefineWidth` wide
    float size = 1;         ///< for screens whose figures are larger than a battle's
};

engine::Figure& Create_Bullet_Armature(const Effects& effects, const Shot& shot, Body target,
                                       std::function<void()> arrived);
/// To the target's feet. One whose movement ends on the way is gone with it, and never arrives.
engine::Figure& PlayEffect_Bullet_parabolic(const Effects& effects, const Shot& shot, Body target,
                                            std::function<void()> arrived);
/// `arrived` gets the place of each target in the list, which must not be empty.
engine::Figure& Create_Bullet_Sequence_Armature(const Effects& effects, const Shot& shot,
                                                std::span<const Body> targets,
                                                std::function<void(std::size_t)> arrived);

} // namespace fight
