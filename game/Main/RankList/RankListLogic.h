// What a place in a ranking list is called.
#pragma once

#include <string_view>

#include "game/serverDB/rank.h"

namespace ranking {

/// The contest's title for a place; "" below 1.
std::string_view GetRankNameByData(Count place);

/// The lord's place from what the server reports, which counts the list by power from 0; 0 when he has none.
Count ownPlace(RANKING_LIST_TYPE type, const RankList& list, PlayerId lord);

} // namespace ranking
