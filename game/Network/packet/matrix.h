// Asking for the formation and changing it.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/matrix.h"

extern Request<Gives<ReplyId>> Packet_GetMatrix;
extern Request<Gives<>, Matrix>& Packet_ChangeMatrix;

/// Sends the formation as the screens have changed it in the cache. A server that refuses it is asked for the
/// true one, so that no change lingers that was never made.
inline void SendMatrixToServer(Life& life, std::function<void()> then) {
    Packet_ChangeMatrix.ask(life, {*server_matrixDB}, std::move(then));
}
