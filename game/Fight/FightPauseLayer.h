// The dialog of a paused battle.
#pragma once

#include <functional>

#include "game/Base/life.h"

namespace fight {

/// The dialog closes before it calls either function. Returns false if it cannot be shown.
bool CreateFightPauseLayer(Life& opener, std::function<void()> resume, std::function<void()> quit);

} // namespace fight
