// The way to the map of the country war.
#pragma once

#include <functional>

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace war {

/// The server has let the lord in, and the map is shown: `Locked` when his own record says that he may not.
enum class Entered { Open = 1, Locked = 2 };

/// Opens the map over the city or the town, whichever is the host, at a city if one is given. The server
/// decides, and the lord is told of a refusal.
void OpenCountryWarMap(CityId city = {});
/// The same for one who wants to know, once: `comeIn` when the map has loaded, `result` unless the server
/// refuses.
void OpenCountryWarMap(Life& caller, CityId city, std::function<void()> comeIn,
                       std::function<void(Entered)> result);

} // namespace war
