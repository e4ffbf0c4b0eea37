// Another player's card.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/chat.h"

namespace chat {

/// Calls back when he is to be spoken to in private. It closes with its opener.
void createGamerInfoLayer(Life& opener, const GamerInfo& player, std::function<void()> talk);

} // namespace chat
