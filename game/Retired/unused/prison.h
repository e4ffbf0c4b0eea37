// What the prison knows and no screen asks.
#pragma once

#include <algorithm>
#include <vector>

#include "game/Main/PrisonCell/PrisonCellLogic.h"

namespace prison {

/// By the prisoners that they ask for.
inline std::vector<PrisonCellInfo> SortPrisonData(std::vector<PrisonCellInfo> infos, bool descending) {
    std::ranges::stable_sort(infos, {}, [=](const PrisonCellInfo& info) {
        return descending ? -info.RewardCondition : info.RewardCondition;
    });
    return infos;
}

} // namespace prison
