// The messages of the ranking lists.
#include "game/Network/packet/rank.h"

#include "game/Network/request.h"

Request<Returns<>, RANKING_LIST_TYPE> Packet_GetRankData{
    TYPE_C_MS,
    C_MS_RANKING_LIST,
    MS_C_RANKING_LIST,
    {{otherwise, faultyData}},
    fills(server_rankDB),
    {.fillsOnlyIfAwaited = true, .reads = true}};

Request<Returns<>, int> Packet_RankMatrix{TYPE_C_MS, C_MS_TOURNAMENT_LIST_MATRIX, MS_C_TOURNAMENT_LIST_MATRIX,
                                          {},        fills(server_rankMatrixDB),  reads};
