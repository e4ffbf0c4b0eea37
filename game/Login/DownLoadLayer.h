// What stands between the start of the game and the login: updates of the content, and the loading of what
// the first screens need.
#pragma once

#include <string>

/// Opens the loading screen over the running scene. With `update` it first lets the player install the
/// versions of the list that are newer than his own.
void openLoading(const std::string& versions, bool update);
