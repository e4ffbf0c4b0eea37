// Battles between lords. The server computes their results with the same code that the client uses to show
// them.
#pragma once

#include "engine/clock.h"
#include "game/serverDB/battle.h"

/// The life that each side lost in a battle, in percent.
struct Losses {
    Count team = 0, enemies = 0;
};

/// Fights a battle, and stores its result and dice rolls in `battle`. The caller sets `scene`, `point`,
/// `battle` (its number) and both line-ups.
Losses fightBattle(ServerBattle& battle, engine::Dice& dice);
