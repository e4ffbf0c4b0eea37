// Screens and modules that newer ones have replaced. Players cannot reach them; only the developer's menu
// opens them. The folder unused/ contains functions of current features that no current screen calls.
#pragma once

#include <vector>

#include "game/Test/entry.h"

namespace retired {

std::vector<developer::Entry> entries();

} // namespace retired
