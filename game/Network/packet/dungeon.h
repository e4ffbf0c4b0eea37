// Campaign and tower: progress, battles, sweeps, buying attempts.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/battle.h"
#include "game/serverDB/dungeon.h"

/// Requests the progress in all dungeons of a type. Each type has its own callback.
extern Request<Returns<ReplyId, DungeonsType>, DungeonsType>& Packet_GetFuBenInfo;

extern Request<Returns<BattleBegin>, SceneId, PointIndex>& Packet_BattleBegin;
/// Reports how a battle ended: 0 to 3 stars, -1 for a defeat.
extern Request<Returns<>, SceneId, PointIndex, int> Packet_BattleEnd;
/// Sweeps a point `Count` times. Returns 1 on success: the loot is then in `server_MopupDB`.
extern Request<Returns<int>, SceneId, PointIndex, Count>& Packet_BattleMopUp;

enum ClimbingTowerCmd : int {
    ClimbingTower_CMD_Reset,
    ClimbingTower_CMD_StarMopUp, ///< starts the automatic climb
    ClimbingTower_CMD_EndMopUp,
    ClimbingTower_CMD_ConsumptionEndMop, ///< finishes the automatic climb at once, for a price
};
extern Request<Returns<>, ClimbingTowerCmd> Packet_ClimbingTowerSet;

/// Makes one of the purchases listed in `vipfunction`, usually of more attempts. Scene and point only matter
/// for the campaign and the tower.
extern Request<Returns<>, int /*VIP function*/, std::optional<SceneId>, std::optional<PointIndex>>
    Packet_BuyVIPNum;
