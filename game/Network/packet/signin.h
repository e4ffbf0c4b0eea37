// The daily sign-in.
#pragma once

#include "game/Network/message.h"

/// Requests this month's progress, and the rewards of the luxury sign-in.
extern Request<Returns<ReplyId>> Packet_SignInReward;
/// Signs in for today.
extern Request<Returns<>> Packet_SignInDaily;
extern Request<Returns<>> Packet_SignInLuxury;
