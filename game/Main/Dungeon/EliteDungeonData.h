// What the design tables say of the elite map: where its points lie, and the clouds that hide them.
#pragma once

#include <vector>

#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

struct ElitePoint {
    Point point;
    engine::Vec place;
    float pageWidth = 0; ///< how far the map reaches while this is the frontier

    int cloud = -1; ///< its movement, from 1; none below 0
    engine::Vec cloudOffset, cloudScale;
    float cloudRotation = 0;
};
/// In the order of the map, which is that of their indices.
std::vector<ElitePoint> elitePoints();

/// The attempts of a day, for all elite points together.
Count GetEliteTimes();

} // namespace campaign
