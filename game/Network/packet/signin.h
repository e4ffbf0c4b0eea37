// Signing in every day.
#pragma once

#include "game/Network/message.h"

/// How far the lord has come this month, and what the luxury sign-in brings.
extern Request<Gives<ReplyId>> Packet_SignInReward;
/// Signs in for today.
extern Request<Gives<>> Packet_SignInDaily;
extern Request<Gives<>> Packet_SignInLuxury;
