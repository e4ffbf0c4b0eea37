// The rewards lie over the map. The server has pushed them, so nothing is asked.
#include "game/Main/CountryReward/doors.h"

#include "game/Common/door.h"
#include "game/Main/CountryReward/CountryRewardLayer.h"

namespace warrewards {

bool ShowCountryReward() {
    return openDoor({.tag = layerDialog_Tag, .make = makes<CountryRewardLayer>(), .pushed = false});
}

} // namespace warrewards
