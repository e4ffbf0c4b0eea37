// The ranking lists.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/rank.h"

extern Request<Gives<>, RANKING_LIST_TYPE> Packet_GetRankData;
/// The line-up of who stands at this place of the list, from 1.
extern Request<Gives<>, int> Packet_RankMatrix;
