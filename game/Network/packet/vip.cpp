// The messages of the VIP levels.
#include "game/Network/packet/vip.h"

#include "game/Network/packet/all.h"
#include "game/Network/request.h"
#include "game/serverDB/vip.h"

Request<Gives<ReplyId>> Packet_VIPRewardStatus{TYPE_C_MS, C_MS_VIP_REWARD_STATUS, MS_C_VIP_REWARD_STATUS, {}, fills(server_VIPRewardStatusDB)};

MessageList vipMessages() { return {&Packet_VIPRewardStatus}; }
