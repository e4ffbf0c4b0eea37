// What the missions of the main line ask for.
#pragma once

#include "game/serverDB/mission.h"
#include "server/player.h"

/// The number that a row of `task` asks for.
Count targetOf(std::int64_t task);
/// How far the lord has come with a row of `maintask`, up to its target.
Count achieved(Player& player, MissionId mission);
