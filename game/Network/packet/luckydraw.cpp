// The tavern's message.
#include "game/Network/packet/luckydraw.h"

#include "game/Network/request.h"
#include "game/serverDB/luckydraw.h"

Request<Returns<>, PubType, int> Packet_LuckyDraw{
    TYPE_C_MS,
    C_MS_LUCKYDRAM,
    MS_C_LUCKYDRAM_RETURN,
    {{otherwise, noMessage}},
    fills(server_LuckyDrawItemDB)};
