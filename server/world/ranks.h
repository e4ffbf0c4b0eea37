// In a battle all fighters of a side walk towards the same enemy until they reach him. With the same reach
// they would stop at the same spot. Line-ups are therefore sent in ranks, each with a longer reach than the
// rank in front. The monsters' column `dis` follows the same pattern.
#pragma once

#include "game/serverDB/battle.h"

/// Increases each fighter's reach until he stops far enough from all fighters in the slots before his.
void formRanks(LineUp& side);
