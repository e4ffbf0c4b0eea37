// Signing in every day.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<ReplyId>> Packet_SignInReward;
