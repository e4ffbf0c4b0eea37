// Battles of the country war: watching them, who takes part, duels, clones and rewards.
#pragma once

#include <optional>

#include "game/Base/wire.h"
#include "game/Network/message.h"
#include "game/serverDB/battle.h"
#include "game/serverDB/siege.h"

/// Requests how many teams of each country fight for a city. Fills `server_getCityFightCountryInfo`.
extern Request<Returns<>, CityId> Packet_GetCityFightCountryInfo;

/// Watches the battle for a city, or for a region in the fog. The battle's rounds arrive in
/// `server_getCountryWarInfo`. Returns true if there is a battle.
extern Request<Returns<bool>, WatchMode, std::int64_t /*city or region*/>& Packet_GetCountryWarInfo;
/// Tells the server to send no more rounds of the watched battle.
void stopWatching(WatchMode mode);

/// The lord joins the watched battle. Returns a fight that the server has already decided.
extern Request<Returns<ServerBattle>, WatchMode, CityId>& Packet_GetCountryWarFightData;

/// A page of the teams on one side of the watched battle: 11 teams per page, pages count from 1.
extern Request<Returns<>, WatchMode, WarSide, int /*page*/> Packet_GetWarList;
/// Requests which of these teams may charge or retreat. Fills `server_getWarTCDB`.
extern Request<Returns<>, PlayerState, CountedList<TeamId>> Packet_GetWarTCList;

/// Asks for a duel at the watched city. Returns the lord's team that fights the duel, or nullopt if none can.
extern Request<Returns<std::optional<TeamId>>, CityId>& Packet_WarSingleFight;
extern Request<Returns<ServerBattle>, TeamId>& Packet_GetWarSingleFightData;
/// Sends `Count` clones of a team into the battle for a city. Returns true, or false if the server refused.
extern Request<Returns<bool>, TeamId, Count, CityId>& Packet_Avatar;

/// Claims one reward of the country war by its `id`, or all of them with -1.
extern Request<Returns<>, int> Packet_RewardGet;
