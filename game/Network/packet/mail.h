// The mailbox.
#pragma once

#include "game/Network/message.h"

extern Request<Gives<ReplyId>> Packet_GetMailList;
