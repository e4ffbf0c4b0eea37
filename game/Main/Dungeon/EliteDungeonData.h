// The elite map in the design tables: its points, and the clouds that hide them.
#pragma once

#include <vector>

#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

struct ElitePoint {
    Point point;
    engine::Vec place;
    float pageWidth = 0; ///< width of the scrollable map while this point is the next to be fought

    int cloud = -1; ///< number of the cloud's movement, from 1; -1: no cloud
    engine::Vec cloudOffset, cloudScale;
    float cloudRotation = 0;
};
/// All points of the elite map, in the order of their indices, which is also their order on the map.
std::vector<ElitePoint> elitePoints();

/// Attempts per day at all elite points together.
Count GetEliteTimes();

} // namespace campaign
