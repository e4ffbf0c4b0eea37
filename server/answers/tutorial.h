// What the rest of the server needs to know about the tutorial.
#pragma once

#include "game/serverDB/mission.h"
#include "server/answers.h"

/// The tutorial reports some stages in place of another request. Returns that request, or `request` itself if
/// it is no such report. `body` starts after the token and the player id.
const AnyRequest* actualRequest(const AnyRequest& request, Body body);

/// Whether a later stage will claim this daily mission. If so, the mission stays done overnight.
bool tutorialWillClaim(const Player& player, MissionId mission);
