// The loading screen between the start of the game and the login. It installs updates, then loads what the
// first screens need.
#pragma once

#include <string>

/// Opens the loading screen on the running scene. With `update` the player first installs those of the
/// `versions` that are newer than his own.
void openLoading(const std::string& versions, bool update);
