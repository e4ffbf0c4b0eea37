// Teams as the camp and the temple show them: one by its leader, or with all who fight in it.
#pragma once

#include <vector>

#include "game/Common/view.h"
#include "game/serverDB/mercenary.h"

namespace legion {

/// Head with level, name and power: Image_heroIcon, Label_name and Label_power of a card.
void showLeader(View card, const MercenaryRecord& team);
/// On layout/CorpsTeam.
void showTeam(View place, const std::vector<RankMatrixEntry>& team);
/// "9折" on a badge, which is hidden at the full price.
void showRebate(View badge, Count rebate);

} // namespace legion
