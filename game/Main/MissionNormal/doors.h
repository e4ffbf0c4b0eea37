// Opens the missions. The tutorial finds a row at "ListView_MissionList/#3" (daily mission 3) or
// "ListView_MissionList_MainLine/#1", and the tabs at "Image_DailyBtn" and "Image_MainLineBtn".
#pragma once

#include "game/serverDB/mission.h"

namespace missions {

/// Opens the screen on this tab, or turns the open screen to it. Tells the player and returns false if the
/// tab is locked.
bool ShowMissions(MissionKind tab);

} // namespace missions
