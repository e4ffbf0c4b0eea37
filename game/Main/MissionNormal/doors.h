// The way to the missions.
#pragma once

#include "game/serverDB/mission.h"

namespace missions {

bool ShowMissions(MissionKind tab);

} // namespace missions
