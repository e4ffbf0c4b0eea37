// A function of the prison that nothing uses at present.
#pragma once

#include <algorithm>
#include <vector>

#include "game/Main/PrisonCell/PrisonCellLogic.h"

namespace prison {

/// Sorts the cells by the number of prisoners that their rewards require.
inline std::vector<PrisonCellInfo> SortPrisonData(std::vector<PrisonCellInfo> infos, bool descending) {
    std::ranges::stable_sort(infos, {}, [=](const PrisonCellInfo& info) {
        return descending ? -info.RewardCondition : info.RewardCondition;
    });
    return infos;
}

} // namespace prison
