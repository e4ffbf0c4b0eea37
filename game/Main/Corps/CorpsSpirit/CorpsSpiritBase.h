// A row of the temple's list of cities that are held by spirit beasts. It counts down until the beast
// arrives; then it shows the city's name and opens the city when tapped.
#pragma once

#include <functional>

#include "game/Common/view.h"
#include "game/serverDB/spirit.h"

namespace legion {

/// An entry without a city is drawn as a placeholder. `chosen` is called when the row is tapped after the
/// beast has arrived.
void ShowListCityItem(View row, const GarrisonEntry& garrison, std::function<void(CityId)> chosen);

} // namespace legion
