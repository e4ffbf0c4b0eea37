// Requesting and changing the formation.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/matrix.h"

extern Request<Returns<ReplyId>> Packet_GetMatrix;
extern Request<Returns<>, Matrix>& Packet_ChangeMatrix;

/// Sends the cached formation, which the screens have already changed. If the server refuses it, the cache is
/// loaded again, so that the rejected change disappears.
inline void SendMatrixToServer(Life& life, std::function<void()> then) {
    Packet_ChangeMatrix.ask(life, {*server_matrixDB}, std::move(then));
}
