// How the lord's teams in the war are shown.
#pragma once

#include "game/Common/icons.h"
#include "game/Common/view.h"
#include "game/serverDB/war.h"

namespace war {

/// The lord's portrait for his own team, the general's for a hired one.
Icon teamIcon(const TeamRecord& team);
/// Life in percent, for a bar.
inline float GetBloodPercend(Count now, Count most) { return percentFull(now, most); }

/// Fills a node that has the layout `WarTeamHead`: portrait, level, life, and whether the team is in prison
/// or its contract has ended.
void showTeamHead(View head, const TeamRecord& team);
/// Tells the player why a team cannot be sent into a battle.
void showWhyUnfit(const TeamRecord& team);

} // namespace war
