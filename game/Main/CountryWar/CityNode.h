// A town on the map: its name and flag, how it answers a finger, and all that the war puts on it.
#pragma once

#include <functional>

#include "game/Main/CountryWar/state.h"
#include "game/Main/CountryWar/terrain.h"

namespace war {

/// Gives a city or a way out its name, and lets it be tapped.
void dressTown(engine::Figure& town, std::string_view name, std::function<void()> tapped);
engine::Node* namePlate(engine::Figure& town);
void showFlag(engine::Figure& town, COUNTRY_TYPE country);
/// Draws a city as it is now, whatever it showed before.
void showCity(Terrain& terrain, CityId city, const CityLook& look);

} // namespace war
