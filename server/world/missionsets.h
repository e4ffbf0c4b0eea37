// Missions that the lord shares with his legion and his kingdom. Others work on them too: with every reward
// that he draws, one more gets done.
#pragma once

#include "game/serverDB/mission.h"
#include "server/answers.h"

CorpsMissions corpsMissions(Player& player);
/// Draws others for those that are not done yet.
Reply refreshCorpsMissions(Player& player);
/// The lord has paid for one more that he may complete today.
void allowCorpsMission(Player& player);
Reply worldMissions(Player& player, E_WORLD_MISSION_TASK_TYPE type);

/// Claims a mission by its index, or with 0 the reward for the whole set of the three kingdoms.
Reply claimTask(Player& player, MissionKind kind, int index);
/// The first open mission of each set comes a step further.
void advanceSets(Player& player);
/// Whether anything of this kind can be claimed, on a tab that is open to the lord.
bool hasClaimable(Player& player, MissionKind kind);
/// Redirects missions that name a kingdom. Call it when the lord has changed sides.
void followKingdom(Player& player);
/// Tells which sets are out.
void tellReleases(Player& player);
/// The seconds until the three kingdoms get new missions; 0 when they get them now.
Count untilNewSets(const Player& player);
/// Tells it when new sets have come since the last time.
void renewSets(Player& player);
