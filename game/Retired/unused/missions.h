// Functions of the missions that nothing uses at present.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/node.h"

namespace missions {

/// Searches `orderrew` for the rows with this `ConRewardID`, and returns the condition of each.
std::vector<std::int64_t> GetRewDataByID(std::int64_t ConRewardID);
/// Sorts the row widgets of a list by their tags.
void SortMissionByState(std::vector<engine::Node*>& rows, bool descending);

} // namespace missions
