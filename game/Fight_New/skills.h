// Carries a blow out as its presentation says: at once, on arrival or over time. Whatever is under way works
// on a copy of the attack, so its caster may long be at his next one.
#pragma once

#include <optional>

#include "game/Fight_New/Fight_NewDef.h"

namespace cardfight {

class Scene_BaseLogic;

/// `muzzle` is the bone that fired, in the caster's own coordinates.
void playSkill(Scene_BaseLogic& field, const Attack& attack, std::optional<engine::Vec> muzzle);

} // namespace cardfight
