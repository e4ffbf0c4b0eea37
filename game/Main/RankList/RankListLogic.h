// The titles of ranks, and the lord's own rank.
#pragma once

#include <string_view>

#include "game/serverDB/rank.h"

namespace ranking {

/// The contest's title for a rank; "" if `place` is less than 1.
std::string_view GetRankNameByData(Count place);

/// The lord's own rank from 1, or 0 if he has none. The server counts the list by power from 0.
Count ownRank(RANKING_LIST_TYPE type, const RankList& list, PlayerId lord);

} // namespace ranking
