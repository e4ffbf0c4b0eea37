// The popup that shows what the player has just been given: currencies first, four to a row.
//
//     createGetGoods(life, GetRewardTable(reward), [this] { showNext(); });
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/gains.h"

/// Calls back when the player has confirmed; at once when there is nothing to show. It closes with its
/// opener. Another popup that is still open is replaced, and its callback with it.
void createGetGoods(Life& opener, const Gains& gains, std::function<void()> closed = {});
