// The watch of a battle for a city, or for a region in the fog. It hangs on the map in place of the land.
// From it the lord retreats, charges on, duels, sends clones, or joins the fight himself.
#pragma once

#include "game/Main/CountryWar/CountryWarLogic.h"

namespace war {

class CountryWarScene;

/// Asks for the battle at a city, and opens the watch.
void ToGuanZhan(CountryWarScene& map, CityId city);

/// Whether the server has named any team that may charge or retreat; if not, the player is told.
bool anyCanGoOrTold(CityEventState purpose);

} // namespace war
