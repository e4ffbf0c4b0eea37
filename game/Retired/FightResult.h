// The two result dialogs that the battle's result screens have replaced.
#pragma once

#include <functional>

#include "game/Base/life.h"

namespace retired {

/// The one for a victory or the one for a defeat. Its button closes it and calls `leave`.
void ShowResultDly(Life& opener, bool won, std::function<void()> leave);

} // namespace retired
