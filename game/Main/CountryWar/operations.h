// Where the map calls the war's operations. Each is handed the map, which has the war's state and all that
// may be ordered; they listen to that state themselves, so the map tells them nothing afterwards.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"
#include "game/Base/life.h"
#include "game/Main/CountryWar/CountryWarLogic.h"

namespace war {

class CountryWarScene;

/// The HUD, in design coordinates. It is made once, when the map is built, and lives as long as that.
std::unique_ptr<engine::Node> CreateCountryUILayer(CountryWarScene& map);

/// The ring of what can be done at a tapped city; its lower left corner will stand 150 left of and below the
/// city. Unless the city is at peace, `server_getCityFightCountryInfo` has just been filled.
std::unique_ptr<engine::Node> CreateClickCityLayer(CountryWarScene& map, CityId city);

/// Asks which of the teams that fight at a city may charge or retreat: `server_getWarTCDB`.
void ToGetWarTCList(Life& life, CountryWarScene& map, CityId city, CityEventState purpose,
                    std::function<void()> then);
/// The chooser of teams for a charge or a retreat, among those of `server_getWarTCDB`; its lower left corner
/// will stand 170 left of and 105 below the city. It keeps `map.GetChooseWJ()` up to date. Nothing when no
/// team can go; it has said so then.
std::unique_ptr<engine::Node> ChooseAtkCity(CountryWarScene& map, CityEventState purpose);

/// Watches the battle for a region in the fog.
void ToFogGuanZhan(CountryWarScene& map, CityId centre, FogId region);

} // namespace war
