// Talking to others, and looking them up.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/chat.h"

/// Channel, whom a private word is for ("" on the other channels), the text. The callback waits for the
/// lord's own line; what others say meanwhile leaves it alone.
extern Request<Gives<>, E_CHAT_TYPE, std::string, std::string>& Packet_GetChatInfo;
extern Request<Gives<>, PlayerId> Packet_GetGamerInfo;

/// The world channel takes no more words for so many seconds.
inline engine::Signal<Count> chatPause;
