// The messages of the VIP levels.
#include "game/Network/packet/vip.h"

#include "game/Network/request.h"
#include "game/serverDB/vip.h"

Request<Returns<ReplyId>> Packet_VIPRewardStatus{
    TYPE_C_MS, C_MS_VIP_REWARD_STATUS, MS_C_VIP_REWARD_STATUS, {}, fills(server_VIPRewardStatusDB), reads};

Request<Returns<>, int> Packet_VIPReward{
    TYPE_C_MS,
    C_MS_GET_VIP_REWARD,
    MS_C_GET_VIP_REWARD,
    {{VipTooLow, tip(1010)}, {GiftTaken, tip(1076)}, {otherwise, toast("VIP奖励领取失败")}}};

Request<Returns<>, int> Packet_RechargeVIP{
    TYPE_C_MS, C_MS_RECHARGE, MS_C_RECHARGE, {{otherwise, tip(1485)}}, {}, {.survivesReconnect = true}};
