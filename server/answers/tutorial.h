// What the rest of the server needs to know about the tutorial.
#pragma once

#include "game/serverDB/mission.h"
#include "server/answers.h"

/// If `request` is a report of the tutorial that replaces another request, returns that other request;
/// otherwise returns `request` itself. `body` starts after the token and the player id.
const AnyRequest* actualRequest(const AnyRequest& request, Body body);

/// Whether a later stage of the tutorial will claim this daily mission. If so, the mission stays done
/// overnight.
bool tutorialWillClaim(const Player& player, MissionId mission);
