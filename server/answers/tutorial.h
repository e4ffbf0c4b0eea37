// What the rest of the server needs to know about the tutorial.
#pragma once

#include "game/serverDB/mission.h"
#include "server/answers.h"

/// In some stages the client sends only the tutorial's report (`Packet_SetNewGuide`) instead of the usual
/// request, such as claiming a mission. Returns the request that the report stands for, or `request` itself
/// if it stands for none. `body` starts after the token and the player id.
const AnyRequest* actualRequest(const AnyRequest& request, Body body);

/// Whether a later stage of the tutorial will claim this daily mission. If so, the mission remains completed
/// when a new day begins.
bool tutorialWillClaim(const Player& player, MissionId mission);
