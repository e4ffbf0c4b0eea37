// What a lord may be called, at his making and later: 2 to 12 units, of which a Chinese character takes two,
// without spaces. The server holds to the same.
#pragma once

#include <string_view>

#include "game/Base/ids.h"

/// The tip that tells what is wrong with a name; none for a good one.
TipId faultOfName(std::string_view name);
/// Whether it is good. If not, the player is told why.
bool checkName(std::string_view name);
