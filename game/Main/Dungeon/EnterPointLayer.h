// The dialog of a point: who waits there, what it costs and brings. Here the lord sets out, sweeps, and buys
// more attempts.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

/// Unless one is open. It closes when its battle begins; `back` is called once the lord has returned from
/// that.
void OpenEnterPointLayer(Life& opener, Point point, std::function<void()> back = {});

} // namespace campaign
