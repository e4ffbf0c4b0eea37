// The windows that the generals' list and pages open over themselves.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace generals {

/// Asks whether a general is to be summoned from his souls, and then shows him.
void CreateGeneralCallLayer(Life& opener, ItemId soul);

enum class Ceremony { Activation, Enabling, Summon, Advance };
/// Shows what has just come about; of an advance, `who` is the job that was left.
void CreateHeroArmaLayer(Life& opener, GeneralId who, Ceremony ceremony);

} // namespace generals
