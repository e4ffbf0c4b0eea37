// The screen opens over the map of the country war. The server has already pushed the rewards, so no request
// is needed.
#include "game/Main/CountryReward/doors.h"

#include "game/Common/door.h"
#include "game/Main/CountryReward/CountryRewardLayer.h"

namespace warrewards {

bool ShowCountryReward() {
    return openDoor({.tag = layerDialog_Tag, .make = makes<CountryRewardLayer>(), .pushed = false});
}

} // namespace warrewards
