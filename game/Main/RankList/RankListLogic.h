// The titles of ranks, and the lord's own rank.
#pragma once

#include <string_view>

#include "game/serverDB/rank.h"

namespace ranking {

/// The contest's title for a rank; "" if `place` is less than 1.
std::string_view GetRankNameByData(Count place);

/// The lord's own rank, starting at 1; 0 if he has none. In the ranking of lords by power, the server's ranks
/// start at 0; in the others, at 1.
Count ownRank(RANKING_LIST_TYPE type, const RankList& list, PlayerId lord);

} // namespace ranking
