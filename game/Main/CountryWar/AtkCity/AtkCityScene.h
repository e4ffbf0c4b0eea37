// The screen for watching a battle for a city, or for a region in the fog. While it is open, the land
// and the HUD of the map are hidden. Here the lord can join the fight himself. In a battle for a city, he can
// also order his teams to retreat, charge or duel, or send clones.
#pragma once

#include "game/Main/CountryWar/CountryWarLogic.h"

namespace war {

class CountryWarScene;

/// Requests the battle for a city, and opens it for watching.
void ToGuanZhan(CountryWarScene& map, CityId city);

/// Whether `server_getWarTCDB` lists any team that can charge or retreat. If not, tells the player.
bool checkAnyCanGo(CityEventState purpose);

} // namespace war
