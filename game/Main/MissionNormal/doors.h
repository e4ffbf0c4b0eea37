// Opens the missions. The tutorial finds a row at "ListView_MissionList/#3" (daily mission 3) or
// "ListView_MissionList_MainLine/#1", and the tabs at "Image_DailyBtn" and "Image_MainLineBtn".
#pragma once

#include "game/serverDB/mission.h"

namespace missions {

/// Opens the screen on this tab, or switches to the tab if the screen is already open. If the tab is locked,
/// tells the player and returns false.
bool ShowMissions(MissionKind tab);

} // namespace missions
