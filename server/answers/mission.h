// Mission progress that does not come from one of the lord's requests.
#pragma once

#include "server/player.h"

/// Call this when the lord's teams have helped to win a city: it advances the missions of his kingdom and his
/// legion.
void countWonSiege(Player& player);
