// The prison: opening cells, collecting their rewards, and taking more prisoners.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/prison.h"

extern Request<Gives<>> Packet_GetPrisonGridInfo;
extern Request<Gives<>, int /*cell, 1 to 10*/> Packet_OpenPrisonGrid;
/// Claims the reward of a cell that holds enough prisoners.
extern Request<Gives<>, int /*cell*/> Packet_PrisonTaskPay;

extern Request<Gives<>> Packet_GetPrisonBoxRewardInfo;
/// Opens one of the prison's reward boxes. Its contents are published by `goodsReceived`.
extern Request<Gives<>> Packet_GetPrisonBoxReward;

extern Request<Gives<>> Packet_GetPrisonItemInfo;
extern Request<Gives<>, ItemId, Count> Packet_UsePrisonItem;
extern Request<Gives<>> Packet_CatchList;
