// A line in the developer's menu.
#pragma once

#include <functional>
#include <string>

#include "game/Base/life.h"

namespace developer {

struct Entry {
    std::string name;
    /// Pushes a scene or a screen, or shows a popup in the menu's name. The menu is back when that has ended.
    std::function<void(Life& menu)> open;
    bool needsLord = false; ///< it opens only after the menu's login, over the city
};

} // namespace developer
