// Chatting, and looking up other players.
#pragma once

#include "game/Network/message.h"
#include "game/serverDB/chat.h"

/// Arguments: channel, name of the addressee ("" except on the private channel), text. The callback runs when
/// the server confirms the player's text or echoes it, not when others write.
extern Request<Returns<>, E_CHAT_TYPE, std::string, std::string>& Packet_GetChatInfo;
extern Request<Returns<>, PlayerId> Packet_GetGamerInfo;

/// Seconds that the lord has to wait before he can write on the world channel again.
inline engine::Signal<Count> chatPause;
