// VIP levels and their gifts.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<ReplyId>> Packet_VIPRewardStatus;
