// Typical lords, for tests of whether a battle can be won.
#pragma once

#include "game/serverDB/battle.h"

/// The formation of a player of this level who has paid nothing: generals of his level and the usual quality,
/// in plain equipment strengthened to three quarters of that level, without pills or stars. `draw` is the
/// random seed that selects the generals.
LineUp ordinaryLineUp(int level, int draw);
