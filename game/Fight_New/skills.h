// Applies an attack as the skill's presentation defines it: at once, when a projectile arrives, or over time.
// Later effects use a copy of the attack, because the caster may have started his next one by then.
#pragma once

#include <optional>

#include "game/Fight_New/Fight_NewDef.h"

namespace cardfight {

class Scene_BaseLogic;

/// `muzzle`: position of the bone that fired, in the caster's own coordinates.
void playSkill(Scene_BaseLogic& field, const Attack& attack, std::optional<engine::Vec> muzzle);

} // namespace cardfight
