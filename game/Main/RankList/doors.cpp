// The ranking list that is shown first is requested before the screen opens.
#include "game/Main/RankList/doors.h"

#include "game/Common/door.h"
#include "game/Main/RankList/RankListLayer.h"
#include "game/Network/packet/rank.h"

namespace ranking {

bool ShowRankList(RANKING_LIST_TYPE list) {
    return openDoor({.tag = layerRankListTag,
                     .request = asks(Packet_GetRankData, list),
                     .make = makes<RankListLayer>(list)});
}

} // namespace ranking
