// The missions of the lord's kingdom and his legion. They count what he does in the war, and what he donates
// to the legion. Others in his kingdom work on some of them too.
#pragma once

#include "game/serverDB/mission.h"
#include "game/serverDB/war.h"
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

/// What missions count.
enum class Deed {
    Fight,        ///< of the lord or one of his teams
    Victory,      ///< in such a fight
    CityVictory,  ///< the same, if it was for a city
    GuardVictory, ///< the same, if the enemy defended his ground
    Defeat,       ///< ends a series of victories
    Capture,      ///< of an enemy, who goes to the lord's prison
    Attack,       ///< a siege of another country's city, whoever wins it
    Defence,      ///< of a city of the lord's kingdom, whoever wins it
    Conquest,     ///< a city won by an attack
    Rescue,       ///< a city held by a defence
    March,
    Arrival,  ///< at a city that a mission names, or where the team has to fight
    Support,  ///< arrival at an embattled city of the lord's own kingdom
    Charge,   ///< into another country's city
    Scouting, ///< watching the siege of another country's city
    Donation, ///< of contribution to the legion
};
/// Counts a deed for every mission that asks for it. `country`: the enemy's, or the owner of the city.
void countDeed(Player& player, Deed deed, COUNTRY_TYPE country, Count times = 1);
/// Whether one of the three kingdoms' missions names this city.
bool isMissionCity(Player& player, CityId city);

/// Whether the lord can claim a reward for missions of this kind.
bool hasClaimable(Player& player, MissionKind kind);
/// Updates missions that name a kingdom. Call it when the lord has changed kingdoms.
void retargetMissions(Player& player);
/// Announces all sets of missions, so that the client requests them again.
void pushReleases(Player& player);
/// Seconds until the three kingdoms get new missions; 0 in the second in which they do.
Count untilNewSets(const Player& player);
/// Calls pushReleases() if the available sets have changed since the last call.
void pushNewReleases(Player& player);
