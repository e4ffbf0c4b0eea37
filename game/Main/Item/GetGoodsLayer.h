// The popup that shows what the lord has just received: currencies first, four to a row.
//
//     createGetGoods(life, GetRewardTable(reward), [this] { showNext(); });
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/gains.h"

/// Calls `closed` when the player has confirmed, or at once if there is nothing to show. The popup closes
/// with its opener. If an earlier popup of this kind is still open, it is replaced and its `closed` is never
/// called.
void createGetGoods(Life& opener, const Gains& gains, std::function<void()> closed = {});
