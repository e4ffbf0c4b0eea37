// The way to the chat.
#pragma once

#include "game/serverDB/chat.h"

namespace chat {

bool ShowChat(E_CHAT_TYPE channel = E_CHAT_WORLD);

} // namespace chat
