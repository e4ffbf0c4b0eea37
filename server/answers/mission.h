// What the lord achieves without asking for it, and what counts for his missions all the same.
#pragma once

#include "server/player.h"

/// His teams were among the winners: that brings the missions of his kingdom and his legion on.
void countWonSiege(Player& player);
