// Missions that the lord shares with his legion and his kingdom. The work of others is simulated: each time
// the lord claims a reward, another mission is completed.
#pragma once

#include "game/serverDB/mission.h"
#include "server/answers.h"

CorpsMissions corpsMissions(Player& player);
/// Replaces all legion missions except those that can be claimed.
Reply refreshCorpsMissions(Player& player);
/// Lets the lord claim one more legion mission. The caller takes the payment.
void allowCorpsMission(Player& player);
Reply worldMissions(Player& player, E_WORLD_MISSION_TASK_TYPE type);

/// Claims the reward of the mission with this index. In the missions of the three kingdoms, index 0 stands
/// for the reward of the whole set.
Reply claimTask(Player& player, MissionKind kind, int index);
/// Advances the first open mission of each list by one step. The legion has one list; every other set has a
/// shared one and one of the lord's own.
void advanceMissionSets(Player& player);
/// Whether any mission of this kind is completed but not claimed. False if the lord has not unlocked its tab.
bool hasClaimable(Player& player, MissionKind kind);
/// Updates missions that name a kingdom. Call it when the lord has changed kingdoms.
void retargetMissions(Player& player);
/// Announces all sets of missions, so that the client requests them again.
void pushReleases(Player& player);
/// Seconds until the three kingdoms get new missions; 0 in the second in which they do.
Count untilNewSets(const Player& player);
/// Calls pushReleases() if the available sets have changed since the last call. Returns whether they have.
bool pushNewReleases(Player& player);
