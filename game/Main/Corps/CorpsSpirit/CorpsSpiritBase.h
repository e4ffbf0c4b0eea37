// A row of the temple's list of cities that the beasts hold. It counts down to the beast's coming; then it
// names the city and leads there.
#pragma once

#include <functional>

#include "game/Common/view.h"
#include "game/serverDB/spirit.h"

namespace legion {

/// An entry without a city only fills the list.
void ShowListCityItem(View row, const GarrisonEntry& garrison, std::function<void(CityId)> chosen);

} // namespace legion
