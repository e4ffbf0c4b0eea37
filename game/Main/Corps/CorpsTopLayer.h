// The bar at the top of the legion's town and most of its screens: the lord's gold, silver and contribution,
// the legion's funds and power. It is redrawn when the caches change. The server does not push the legion's
// record, so call GetConteobile (doors.h) after anything that changes the funds or the members.
//
//     legion::ShowTopLayer(*this);
#pragma once

#include "engine/node.h"

namespace legion {

/// What the fourth column of the bar shows. In the mess hall it is stamina, which the meals there give.
enum class TopBar { Funds, Stamina };

/// Adds the bar to a screen, or replaces the one that it already has.
void ShowTopLayer(engine::Node& screen, TopBar fourth = TopBar::Funds);

} // namespace legion
