// The rewards lie over the map.
#include "game/Main/CountryReward/doors.h"

#include "game/Common/door.h"

namespace warrewards {

bool ShowCountryReward() { return openDoor({.make = comingSoon("国战奖励"), .pushed = false}); }

} // namespace warrewards
