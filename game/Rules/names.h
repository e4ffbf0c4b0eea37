// What a lord may be called, at his making and later: at least two units and no more than twelve, of which a
// Chinese character takes two, without spaces. The server holds to the same.
#pragma once

#include <string_view>

#include "game/Base/ids.h"

/// The tip that tells what is wrong with a name; none for a good one.
TipId faultOfName(std::string_view name, int shortest = 2);
/// Whether it is good. If not, the player is told why.
bool checkName(std::string_view name);
