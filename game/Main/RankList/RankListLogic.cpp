// If the lord is not ranked, the server sends 0 as his rank. In the ranking by power, where ranks start at 0,
// this can also mean the first place: the lord has it if the first entry of the list is his.
#include "game/Main/RankList/RankListLogic.h"

#include <algorithm>
#include <climits>

#include "game/Main/Arena/CompetitionLogic.h"

namespace ranking {

std::string_view GetRankNameByData(Count place) {
    return contest::GetRankNameByID(contest::GetRankID(place));
}

Count ownRank(RANKING_LIST_TYPE type, const RankList& list, PlayerId lord) {
    Count reported = std::clamp<Count>(list.Ranking, 0, INT_MAX);
    if (type != RANKING_LIST_FIGHT) return reported;
    return reported > 0 || nthOrEmpty(list.list, 1).UserID == lord ? reported + 1 : 0;
}

} // namespace ranking
