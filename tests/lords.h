// Lords as players would have them, for whoever asks whether a battle can be won.
#pragma once

#include "game/serverDB/battle.h"

/// The formation of somebody who has played up to a level and paid nothing: generals of that level and of the
/// quality that it brings, in plain equipment that is three quarters strengthened, without pills or stars.
/// `draw` decides which generals he has met.
LineUp ordinaryLineUp(int level, int draw);
