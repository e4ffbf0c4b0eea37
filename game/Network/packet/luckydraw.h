// Drawing generals and goods in the tavern.
#pragma once

#include "game/Base/kinds.h"
#include "game/Network/message.h"

/// Draws once or ten times. What was drawn is then in `server_LuckyDrawItemDB`.
extern Request<Returns<>, PubType, int> Packet_LuckyDraw;
