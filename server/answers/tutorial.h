// What the rest of the server has to know of the tutorial.
#pragma once

#include "game/serverDB/mission.h"
#include "server/answers.h"

/// The request for which a stage's report stands; any other stands for itself. The body begins behind the
/// signature.
const AnyRequest* meantBy(const AnyRequest& request, Body body);

/// A mission of the day that a stage still has to claim: it stays done overnight.
bool tutorialWillClaim(const Player& player, MissionId mission);
