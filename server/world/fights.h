// Battles between lords. The server fights them, with the battle that the client will show them with.
#pragma once

#include "engine/clock.h"
#include "game/serverDB/battle.h"

/// What a battle has cost each side, in percent of its life.
struct Losses {
    Count team = 0, enemies = 0;
};

/// Fights a battle whose point, number and line-ups are filled in, and no more, and enters its winner and its
/// rolls.
Losses decide(ServerBattle& battle, engine::Dice& dice);
