// The card of a lord in a ranking list.
#pragma once

#include <vector>

#include "game/Base/life.h"
#include "game/serverDB/rank.h"

namespace ranking {

/// Shows a lord's card, with his rank and line-up only in the contest's ranking. Any tap closes it.
void CreateRankListTip(Life& opener, RANKING_LIST_TYPE type, const RankRecord& lord, int place,
                       const std::vector<RankMatrixEntry>& lineUp);

} // namespace ranking
