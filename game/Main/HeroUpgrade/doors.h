// The popup that celebrates the lord's new level. It lies over everything on the running scene, in place of
// an older one, and stays until it is closed.
#pragma once

#include <functional>

namespace heroupgrade {

/// The client does this for every level that the server pushes, from the third. `opened` comes when the
/// effect is over and the window stands.
void showUpLayer(int level, std::function<void()> opened = {});
/// The same for the level that the lord has.
void CreateLayer(std::function<void()> opened = {});

} // namespace heroupgrade
