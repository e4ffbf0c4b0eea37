// The card of a lord in a ranking list.
#pragma once

#include <vector>

#include "game/Base/life.h"
#include "game/serverDB/rank.h"

namespace ranking {

/// Only the contest's card shows his rank and line-up. Any tap closes the card.
void CreateRankListTip(Life& opener, RANKING_LIST_TYPE type, const RankRecord& lord, int place,
                       const std::vector<RankMatrixEntry>& lineUp);

} // namespace ranking
