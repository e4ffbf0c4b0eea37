// Teams as the mercenary camp and the temple show them: only the leader, or all generals.
#pragma once

#include <vector>

#include "game/Common/view.h"
#include "game/serverDB/mercenary.h"

namespace legion {

/// Shows the leader's portrait, the name and the power of a team on the widgets Image_heroIcon, Label_name
/// and Label_power.
void showLeader(View card, const MercenaryRecord& team);
/// Shows a team's generals on a node with the layout CorpsTeam.
void showTeam(View place, const std::vector<RankMatrixEntry>& team);
/// Shows a rebate as "9折" on a badge. Hides the badge at the full price.
void showRebate(View badge, Count rebate);

} // namespace legion
