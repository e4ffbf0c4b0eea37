// Functions that create the HUD, dialogs and battles which the map opens. Their argument `map` gives
// access to the state of the war and to the functions that give orders. The HUD and the dialogs listen to the
// state themselves, so the map does not have to notify them.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"
#include "game/Base/life.h"
#include "game/Main/CountryWar/CountryWarLogic.h"

namespace war {

class CountryWarScene;

/// The HUD, in design coordinates. It is created once, together with the map, and lives as long.
std::unique_ptr<engine::Node> CreateCountryUILayer(CountryWarScene& map);

/// The ring of buttons around a tapped city. The map puts the ring's lower left corner at
/// `ringPlace(placeOf(city)) + {-150, -150}`. Unless the city is at peace, `server_getCityFightCountryInfo`
/// must have just been filled.
std::unique_ptr<engine::Node> CreateClickCityLayer(CountryWarScene& map, CityId city);

/// Requests which of the teams that fight for a city may charge or retreat. The reply fills
/// `server_getWarTCDB`.
void ToGetWarTCList(Life& life, CountryWarScene& map, CityId city, CityEventState purpose,
                    std::function<void()> then);
/// The chooser of teams for a charge or a retreat, from those in `server_getWarTCDB`. The map puts the
/// chooser's lower left corner at `placeOf(city) + {-170, -105}`. The chooser keeps `map.GetChooseWJ()` up to
/// date. If no team can go, tells the player and returns nullptr.
std::unique_ptr<engine::Node> ChooseAtkCity(CountryWarScene& map, CityEventState purpose);

/// Opens the battle for a region in the fog.
void ToFogGuanZhan(CountryWarScene& map, CityId centre, FogId region);

} // namespace war
