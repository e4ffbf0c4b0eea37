// Talking to others, and looking them up.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/chat.h"

/// Channel, whom a private word is for ("" on the other channels), the text. The callback runs
/// when the lord's own line comes back, and not for the lines of others.
extern Request<Gives<>, E_CHAT_TYPE, std::string, std::string>& Packet_GetChatInfo;
extern Request<Gives<>, PlayerId> Packet_GetGamerInfo;

/// The world channel takes no more words for so many seconds.
inline engine::Signal<Count> chatPause;
