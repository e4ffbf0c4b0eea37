// The prison: opening cells, collecting their rewards, and taking more prisoners.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/prison.h"

extern Request<Returns<>> Packet_GetPrisonGridInfo;
extern Request<Returns<>, int /*cell, 1 to 10*/> Packet_OpenPrisonGrid;
/// Claims the reward of a cell that holds enough prisoners.
extern Request<Returns<>, int /*cell*/> Packet_PrisonTaskPay;

extern Request<Returns<>> Packet_GetPrisonBoxRewardInfo;
/// Opens one of the prison's reward boxes. Its contents are published by `goodsReceived`.
extern Request<Returns<>> Packet_GetPrisonBoxReward;

extern Request<Returns<>> Packet_GetPrisonItemInfo;
extern Request<Returns<>, ItemId, Count> Packet_UsePrisonItem;
extern Request<Returns<>> Packet_CatchList;
