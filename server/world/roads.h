// The roads of the war map: which cities they join, and how long a team walks.
#pragma once

#include <vector>

#include "game/Base/ids.h"

/// The cities that a road leads to.
std::vector<CityId> neighbours(CityId city);
/// Seconds from one city to its neighbour; 0 where there is no road.
Count walkingTime(CityId from, CityId to);
