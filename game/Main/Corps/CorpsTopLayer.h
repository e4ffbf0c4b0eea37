// The bar at the top of the legion's town and of its full screens: the lord's gold, silver and contribution,
// the legion's funds and power. It follows the caches and ends with its screen. Nobody pushes the legion's
// record, so whoever changes the funds calls GetConteobile (doors.h).
//
//     legion::ShowTopLayer(*this);
#pragma once

#include "engine/node.h"

namespace legion {

/// What stands in the fourth place: the mess hall shows what a meal brings.
enum class TopBar { Funds, Stamina };

/// In place of the bar that the screen has.
void ShowTopLayer(engine::Node& screen, TopBar fourth = TopBar::Funds);

} // namespace legion
