// The watch of a battle for a city, or for a region in the fog. It hangs on the map in place of the land.
// From it the lord retreats, charges on, duels, sends clones, or joins the fight himself.
#pragma once

#include "game/Base/life.h"
#include "game/Main/CountryWar/CountryWarLogic.h"

namespace war {

class CountryWarScene;

/// Asks for the battle at a city, and opens the watch.
void ToGuanZhan(CountryWarScene& map, CityId city);

/// Asks which of the teams that fight at a city may charge or retreat: `server_getWarTCDB`.
void ToGetWarTCList(Life& life, CountryWarScene& map, CityId city, CityEventState purpose,
                    std::function<void()> then);
/// Whether that has named any; if not, the player is told.
bool anyCanGoOrTold(CityEventState purpose);

} // namespace war
