// Opens the ranking lists.
#pragma once

#include "game/serverDB/rank.h"

namespace ranking {

bool ShowRankList(RANKING_LIST_TYPE list);

} // namespace ranking
