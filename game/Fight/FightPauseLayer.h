// The dialog of a paused battle.
#pragma once

#include <functional>

#include "game/Base/life.h"

namespace fight {

/// The dialog closes before it calls `resume` or `quit`. Returns false if the dialog cannot be shown.
bool CreateFightPauseLayer(Life& opener, std::function<void()> resume, std::function<void()> quit);

} // namespace fight
