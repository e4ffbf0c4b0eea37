// The popup with another player's profile.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/chat.h"

namespace chat {

/// Calls `talk` when the lord wants to chat with that player in private. The popup closes with its opener.
void createGamerInfoLayer(Life& opener, const GamerInfo& player, std::function<void()> talk);

} // namespace chat
