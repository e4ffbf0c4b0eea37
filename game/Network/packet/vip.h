// VIP levels: topping up, and the gifts.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<ReplyId>> Packet_VIPRewardStatus;
/// Claims the gift of a VIP level.
extern Request<Gives<>, int> Packet_VIPReward;
/// Tops up by a row of `charge`. Who pays through the channel does not ask but `expect`s: the server confirms
/// the payment whenever it is through.
extern Request<Gives<>, int> Packet_RechargeVIP;
