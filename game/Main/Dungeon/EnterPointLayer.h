// The dialog of a campaign point: its enemies, cost and rewards. From here the lord starts the battle,
// sweeps, and buys more attempts.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

/// Opens the dialog of a point, unless such a dialog is open already. The dialog closes when its battle
/// begins; `back` is called when the lord returns from the battle.
void OpenEnterPointLayer(Life& opener, Point point, std::function<void()> back = {});

} // namespace campaign
