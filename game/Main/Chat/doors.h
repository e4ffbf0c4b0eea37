// The way to the chat.
#pragma once

#include "game/serverDB/chat.h"

namespace chat {

/// `to`: the name of whom the lord speaks to in private.
bool ShowChat(E_CHAT_TYPE channel = E_CHAT_WORLD, std::string to = {});

} // namespace chat
