// Popups about generals: the question whether to summon one, and the ceremonies for summons and jobs.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace generals {

/// Asks whether to summon a general from his souls, and shows him afterwards.
void CreateGeneralCallLayer(Life& opener, ItemId soul);

enum class Ceremony { Activation, Enabling, Summon, Advance };
/// Shows the ceremony. Call this when the server has agreed to the request. For an advance, `who` is the job
/// before the advance.
void CreateHeroArmaLayer(Life& opener, GeneralId who, Ceremony ceremony);

} // namespace generals
