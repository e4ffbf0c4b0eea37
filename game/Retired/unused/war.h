// Functions of the war map that nothing uses at present.
#pragma once

#include <functional>
#include <vector>

#include "game/Main/CountryWar/teams.h"
#include "game/Main/CountryWar/terrain.h"
#include "game/serverDB/war.h"

namespace war {

/// The teams that are in `state`, and the teams that can be called to attack or hold `city`.
std::vector<TeamId> GetStateRole(const Teams& teams, PlayerState state);
std::vector<TeamId> GetBloodWarOrDefenseRole(const Teams& teams, CityId city);

/// The number of hired teams. Counting stops at the first team that the lord has not hired.
int GetTeamCount(const Teams& teams);

/// Shows or hides the ring of arrows around a besieged town.
void PlayAnimateBySiege(engine::Figure& town, bool shown);
/// Adds the picture of an army next to its city. It replaces an older one with the same index.
engine::Node& CreateExpeDition(engine::Node& parent, const ExpeditionEvent& army);

/// Lets a figure of the lord walk from a city to its neighbour.
void RoleForWardToCity(engine::Figure& figure, CityId from, CityId to, std::function<void()> done);
/// Lets a translucent figure of the lord walk along each of these roads, and then removes it.
void CityEventByRoleForWardToCity(const std::vector<std::pair<CityId, CityId>>& marches, engine::Node& layer);

/// Divides the numbers from 1 to `total` into groups of ten and calls `batch` for each group, with a short
/// pause between the calls. If `node` is removed in the meantime, the remaining calls are dropped.
void RunCreateCityAction(engine::Node& node, std::function<void(int first, int last, bool final)> batch,
                         int total);

/// The second city of a kingdom, where its farms are.
CityId GetTunTianByCountry(COUNTRY_TYPE country);

} // namespace war
