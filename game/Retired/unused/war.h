// What the map can do and nothing in the running game asks for.
#pragma once

#include <functional>
#include <vector>

#include "game/Main/CountryWar/teams.h"
#include "game/Main/CountryWar/terrain.h"
#include "game/serverDB/war.h"

namespace war {

/// The teams in a state, and those that a high order on a city could call.
std::vector<TeamId> GetStateRole(const Teams& teams, PlayerState state);
std::vector<TeamId> GetBloodWarOrDefenseRole(const Teams& teams, CityId city);

/// The hired teams from the first, until one is missing.
int GetTeamCount(const Teams& teams);

/// Shows or hides the ring of arrows around a besieged town.
void PlayAnimateBySiege(engine::Figure& town, bool shown);
/// An army as a picture that stands beside a city, in place of an earlier one of its kind.
engine::Node& CreateExpeDition(engine::Node& parent, const ExpeditionEvent& army);

/// Walks a figure of the lord from a city to its neighbour.
void RoleForWardToCity(engine::Figure& figure, CityId from, CityId to, std::function<void()> done);
/// Lets a shadow of the lord walk each of these roads, and vanish at its end.
void CityEventByRoleForWardToCity(const std::vector<std::pair<CityId, CityId>>& marches, engine::Node& layer);

/// Hands out the numbers from 1 to `total`, ten at a time, by the clock of a node.
void RunCreateCityAction(engine::Node& node, std::function<void(int first, int last, bool final)> batch,
                         int total);

/// Its second city, where its fields lie.
CityId GetTunTianByCountry(COUNTRY_TYPE country);

} // namespace war
