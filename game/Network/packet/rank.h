// The ranking lists.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/rank.h"

extern Request<Returns<>, RANKING_LIST_TYPE> Packet_GetRankData;
/// The line-up of the player at this rank (from 1) in the list that was requested last.
extern Request<Returns<>, int> Packet_RankMatrix;
