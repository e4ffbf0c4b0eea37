// Opens the screen with the rewards of the country war.
#pragma once

namespace warrewards {

bool ShowCountryReward();

} // namespace warrewards
