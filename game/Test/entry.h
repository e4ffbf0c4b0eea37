// An entry of the developer's menu.
#pragma once

#include <functional>
#include <string>

#include "game/Base/life.h"

namespace developer {

struct Entry {
    std::string name;
    /// Opens a scene, a screen or a popup; the menu reappears when that is closed. `menu` is the lifetime of
    /// the menu screen. Popups need it, because they close together with the screen that opened them.
    std::function<void(Life& menu)> open;
    bool needsLord = false; ///< enabled only after the menu's LoginTest
};

} // namespace developer
