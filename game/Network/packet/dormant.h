// Messages that the servers support, but no screen uses yet.
#pragma once

#include "game/Network/message.h"

extern Request<Returns<>, int> Packet_AniBaHaMut;
extern Request<Returns<>, int> Packet_AniMercenary;
/// Requests one of the server's times. The argument selects which one.
extern Request<Returns<Count>, int>& Packet_GetAttrTime;
extern Request<Returns<>> Packet_GetPostPacket;
extern Request<Returns<>, Grid, Count> Packet_UseItem_Box;
// The servers do not reply to these three requests.
extern Request<Returns<>> Packet_CreateChar, Packet_GetGeneralFragment;
extern Request<Returns<>, int, int, int> Packet_UseEquip;
