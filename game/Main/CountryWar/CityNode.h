// A town on the map: its name, its flag, its reaction to taps, and the effects that the war puts on it.
#pragma once

#include <functional>

#include "game/Main/CountryWar/state.h"
#include "game/Main/CountryWar/terrain.h"

namespace war {

/// Gives a city, or an exit from the map, its name plate. `tapped` is called for taps on the town or plate.
void setUpTown(engine::Figure& town, std::string_view name, std::function<void()> tapped);
engine::Node* namePlate(engine::Figure& town);
void showFlag(engine::Figure& town, COUNTRY_TYPE country);
/// Updates everything on a city to match `look`.
void showCity(Terrain& terrain, CityId city, const CityLook& look);

} // namespace war
