// The daily sign-in.
#pragma once

#include "game/Network/message.h"

/// Requests this month's progress, and the rewards of the luxury sign-in.
extern Request<Gives<ReplyId>> Packet_SignInReward;
/// Signs in for today.
extern Request<Gives<>> Packet_SignInDaily;
extern Request<Gives<>> Packet_SignInLuxury;
