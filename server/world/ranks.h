// In a battle all fighters of a side walk up to the same enemy until he is in reach, so those with the same
// reach would end on one spot. A line-up is therefore sent in ranks: each rank has a longer reach than the
// one in front. The monsters' `dis` is written the same way, slot by slot.
#pragma once

#include "game/serverDB/battle.h"

/// Lengthens each fighter's reach until no comrade of an earlier slot stops where he does.
void formRanks(LineUp& side);
