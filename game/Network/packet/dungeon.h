// Campaign and tower: progress, battles, sweeps, more attempts.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/battle.h"
#include "game/serverDB/dungeon.h"

/// The progress of a copy type; each type has a callback of its own.
extern Request<Gives<ReplyId, DungeonsType>, DungeonsType>& Packet_GetFuBenInfo;

extern Request<Gives<BattleBegin>, SceneId, PointIndex>& Packet_BattleBegin;
/// Reports how a battle ended: 0 to 3 stars, -1 for a defeat.
extern Request<Gives<>, SceneId, PointIndex, int> Packet_BattleEnd;
/// Sweeps a point so many times. Gives 1 when that was done; then `server_MopupDB` tells what it brought.
extern Request<Gives<int>, SceneId, PointIndex, Count>& Packet_BattleMopUp;

enum ClimbingTowerCmd : int {
    ClimbingTower_CMD_Reset,
    ClimbingTower_CMD_StarMopUp, ///< begins the automatic climb
    ClimbingTower_CMD_EndMopUp,
    ClimbingTower_CMD_ConsumptionEndMop, ///< finishes it at once, for a price
};
extern Request<Gives<>, ClimbingTowerCmd> Packet_ClimbingTowerSet;

/// Buys what a row of `vipfunction` sells, mostly more attempts; at a campaign point or in the tower those of
/// this point.
extern Request<Gives<>, int /*VIP function*/, std::optional<SceneId>, std::optional<PointIndex>>
    Packet_BuyVIPNum;
