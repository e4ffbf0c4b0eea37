// Messages that the servers support, but no screen uses yet.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<>, int> Packet_AniBaHaMut;
extern Request<Gives<>, int> Packet_AniMercenary;
/// Requests one of the server's times. The argument selects which one.
extern Request<Gives<Count>, int>& Packet_GetAttrTime;
extern Request<Gives<>> Packet_GetPostPacket;
extern Request<Gives<>, Grid, Count> Packet_UseItem_Box;
// The servers do not reply to these three requests.
extern Request<Gives<>> Packet_CreateChar, Packet_GetGeneralFragment;
extern Request<Gives<>, int, int, int> Packet_UseEquip;
