// The loading screen between the start of the game and the login. It installs updates, then loads what the
// first screens need.
#pragma once

#include <string>

/// Opens the loading screen on the running scene. If `update` is set, the player first installs the updates
/// listed in `versions` that are newer than his content.
void openLoading(const std::string& versions, bool update);
