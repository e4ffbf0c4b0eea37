// Everybody in a battle walks up to the same enemy until he is in reach, so all of one reach end on one spot.
// A line-up is therefore sent in ranks: who comes later reaches over those before him. The monsters' `dis` is
// written the same way, slot by slot.
#pragma once

#include "game/serverDB/battle.h"

/// Lengthens each fighter's reach until no comrade of an earlier slot stops where he does.
void formRanks(LineUp& side);
