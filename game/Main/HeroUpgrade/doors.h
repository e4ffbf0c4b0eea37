// The popup that celebrates the lord's new level. It covers all screens of the running scene and replaces an
// older popup of its kind.
#pragma once

#include <functional>

namespace heroupgrade {

/// Shows the popup for this level. From level 3 on, the client calls it for every new level that the server
/// pushes. `opened` is called when the effect has ended and the window is fully open.
void showUpLayer(int level, std::function<void()> opened = {});
/// Shows the popup for the lord's current level.
void CreateLayer(std::function<void()> opened = {});

} // namespace heroupgrade
