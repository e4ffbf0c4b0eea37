// The way to the missions. The tutorial finds a row at "ListView_MissionList/#3" (the day's mission 3) or
// "ListView_MissionList_MainLine/#1", and the tabs at "Image_DailyBtn" and "Image_MainLineBtn".
#pragma once

#include "game/serverDB/mission.h"

namespace missions {

/// A screen that is open already turns to the tab. False when that is not open to the lord; he is told so.
bool ShowMissions(MissionKind tab);

} // namespace missions
