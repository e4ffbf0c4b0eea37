// VIP levels: topping up, and the gifts.
#pragma once

#include "game/Network/message.h"

extern Request<Returns<ReplyId>> Packet_VIPRewardStatus;
/// Claims the gift of a VIP level.
extern Request<Returns<>, int> Packet_VIPReward;
/// Tops up by the amount in a row of `charge`. If the player pays through the app store, call `expect`
/// instead of `ask`: the server sends the reply once the payment has gone through.
extern Request<Returns<>, int> Packet_RechargeVIP;
