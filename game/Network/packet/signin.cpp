// The messages of signing in every day.
#include "game/Network/packet/signin.h"

#include "game/Network/packet/all.h"
#include "game/Network/request.h"
#include "game/serverDB/signin.h"

Request<Gives<ReplyId>> Packet_SignInReward{TYPE_C_MS, C_MS_SIGN_IN_GET_TAB, MS_C_SIGN_IN_GET_TAB, {}, fills(server_SignInReward)};

MessageList signinMessages() { return {&Packet_SignInReward}; }
