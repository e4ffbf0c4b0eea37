// Drawing generals and goods in the tavern.
#pragma once

#include "game/Base/kinds.h"
#include "game/Network/message.h"

/// Draws once or ten times: `server_LuckyDrawItemDB` then tells what came.
extern Request<Gives<>, PubType, int> Packet_LuckyDraw;
