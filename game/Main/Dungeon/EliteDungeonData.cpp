// The id of a row in `elite_copy` is the point's index in the elite scene.
#include "game/Main/Dungeon/EliteDungeonData.h"

#include "game/serverDB/DataTable.h"

namespace campaign {

std::vector<ElitePoint> elitePoints() {
    std::vector<ElitePoint> points;
    for (TableRow row : table("elite_copy").rows())
        points.push_back({.point = {row.id<SceneIndex>("scene_idx"), row.id<PointIndex>()},
                          .place = {float(row.fraction("pos_x")), float(row.fraction("pos_y"))},
                          .pageWidth = float(row.fraction("width")),
                          .cloud = int(row.number("ani_idx", -1)),
                          .cloudOffset = {float(row.fraction("off_x")), float(row.fraction("off_y"))},
                          .cloudScale = {float(row.fraction("scale_x")), float(row.fraction("scale_y"))},
                          .cloudRotation = float(row.fraction("rotation"))});
    return points;
}

Count GetEliteTimes() { return globalParameter("JingYingTimes", 1); }

} // namespace campaign
