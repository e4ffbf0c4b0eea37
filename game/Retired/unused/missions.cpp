// The mission screens do not need these functions, because they sort the missions' records instead of the
// rows in the list, and show no rewards from `orderrew`.
#include "game/Retired/unused/missions.h"

#include <algorithm>

#include "game/serverDB/DataTable.h"

namespace missions {

std::vector<std::int64_t> GetRewDataByID(std::int64_t ConRewardID) {
    std::vector<std::int64_t> conditions;
    for (TableRow row : table("orderrew").getArrDataByField("ConRewardID", ConRewardID))
        conditions.push_back(row.number("RewCondID"));
    return conditions;
}

void SortMissionByState(std::vector<engine::Node*>& rows, bool descending) {
    std::ranges::stable_sort(
        rows, {}, [=](const engine::Node* row) { return descending ? -row->tag : row->tag; });
}

} // namespace missions
