// The card of a lord who stands in a ranking list.
#pragma once

#include <vector>

#include "game/Base/life.h"
#include "game/serverDB/rank.h"

namespace ranking {

/// Only the contest's card shows his place and his line-up. Any tap closes it.
void CreateRankListTip(Life& opener, RANKING_LIST_TYPE type, const RankRecord& lord, int place,
                       const std::vector<RankMatrixEntry>& lineUp);

} // namespace ranking
