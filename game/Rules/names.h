// The rules for a lord's name: 2 to 12 units long, and no spaces. A Chinese character is two units. The
// server applies the same rules.
#pragma once

#include <string_view>

#include "game/Base/ids.h"

/// The tip that says what is wrong with a name; 0 for a valid one.
TipId faultOfName(std::string_view name, int shortest = 2);
/// Whether a name is valid; if not, tells the player why.
bool checkName(std::string_view name);
