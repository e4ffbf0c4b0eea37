// The way to the rewards of the country war.
#pragma once

namespace warrewards {

bool ShowCountryReward();

} // namespace warrewards
