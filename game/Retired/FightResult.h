// The two earlier result dialogs of a battle, for a victory and for a defeat.
#pragma once

#include <functional>

#include "game/Base/life.h"

namespace retired {

/// Shows the dialog. Its button closes it and calls `leave`.
void ShowResultDly(Life& opener, bool won, std::function<void()> leave);

} // namespace retired
