// The dialog of a paused battle.
#pragma once

#include <functional>

#include "game/Base/life.h"

namespace fight {

/// It closes as it calls one of the two. False when it cannot be shown.
bool CreateFightPauseLayer(Life& opener, std::function<void()> resume, std::function<void()> quit);

} // namespace fight
