// The messages of the daily sign-in.
#include "game/Network/packet/signin.h"

#include "game/Network/request.h"
#include "game/serverDB/signin.h"

Request<Returns<ReplyId>> Packet_SignInReward{
    TYPE_C_MS, C_MS_SIGN_IN_GET_TAB, MS_C_SIGN_IN_GET_TAB, {}, fills(server_SignInReward), reads};

Request<Returns<>> Packet_SignInDaily{
    TYPE_C_MS, C_MS_SIGN_IN_GET_REWARD, MS_C_SIGN_IN_GET_REWARD, {{otherwise, tip(1472)}}};
Request<Returns<>> Packet_SignInLuxury{
    TYPE_C_MS, C_MS_SIGN_IN_GET_ADVANCED, MS_C_SIGN_IN_GET_ADVANCED, {{otherwise, tip(1472)}}};
