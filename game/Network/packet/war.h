// The map of the country war: entering it, moving and healing teams, high orders (blood wars and defences),
// the fog, and the lord's country.
#pragma once

#include "engine/signal.h"
#include "game/Base/wire.h"
#include "game/Network/message.h"
#include "game/serverDB/war.h"

enum class WarEntry { Open = 1, Locked = 2 /*for this lord*/, Closed = 3 /*for everybody*/ };

/// Asks to enter the war. The callback is kept: every later reply runs it again.
extern Request<Returns<WarEntry>>& Packet_CountryWarLoadFinish;
/// Reports that the map is loaded. The servers then push everything that is on the map.
void reportWarMapLoaded();

/// Sends a team along a list of cities, which does not include the city where the team is now. `PlayerState`
/// is the purpose of the march. Each order has its own callback, which runs if the server allows the march.
extern Request<Returns<>, TeamId, PlayerState, CountedList<CityId>>& Packet_CountryWarMove;

enum class Healing { Done = 1, NoTeam = 2, TooFewItems = 3, Busy = 4 };
extern Request<Returns<Healing>, TeamId, ItemId, Count> Packet_CountryWarEatBlood;
/// Buys a team out of prison. Returns the team and whether it is free now.
extern Request<Returns<TeamId, bool>, TeamId>& Packet_CountryWarUnlockCell;

/// Starts a high order: a blood war on an enemy's city, or the defence of a city of the lord's country. An
/// empty city id stops the current order. Returns true if the server accepted it. The order's result arrives
/// in `server_BloorOrDefenseResultDB`.
extern Request<Returns<bool>, CityId, CountedList<TeamId>>& Packet_CountryWarStopHighOrder;

enum class MistyCityState { Lock = 1, Fight = 2, WaitUnlock = 3, Unlock = 4 };
/// The city at the centre of a region in the fog, and its defender.
struct MistyCity {
    MistyCityState state{};
    GeneralId general;
    int level = 0;
    std::string name;
    Count maxHP = 0, curHP = 0;
};
extern Request<Returns<MistyCity>, FogId>& Packet_CountryMistyCityInfo;

enum class MistyWarResult { Success = 1, Over = 2, Mismatch = 3 /*no team can go*/ };
extern Request<Returns<MistyWarResult>, FogId, CountedList<TeamId>>& Packet_CountryWarBeginMistyWar;

extern Request<Returns<>, COUNTRY_TYPE> Packet_GetCountryLevelUpData;
extern Request<Returns<>, COUNTRY_TYPE> Packet_CountryLevelUpOrder;

/// A push that is ignored until the war map has been built.
struct MapPush : Push {
    MapPush(int id, Handler handler, Say failed = noMessage);
};

// The map is built in three steps. Each signal is published when the data for its step has arrived, and again
// whenever the servers send the whole war again.
inline engine::Signal<> warCitiesArrived, warTeamsArrived, warFogArrived;
/// The data of the player, the cities or the teams was refused or malformed.
inline engine::Signal<> warDataUnusable;

// Changes on the map after it was built. The caches are already updated.
inline engine::Signal<CityId, bool /*owner changed*/, bool /*state changed*/> warCityChanged;
/// The defenders of a region in the fog have changed. The cache is not updated in this case. If `MistyIndex`
/// is -1, the fog is gone.
inline engine::Signal<FogId, const FogSlot&> warFogChanged;
/// An army from abroad appeared, moved or left. An empty city id stands for abroad.
inline engine::Signal<const ExpeditionEvent&, CityId /*from*/, CityId /*to*/> expeditionMoved;

inline engine::Signal<TeamId, bool /*it is new*/> warTeamChanged;
inline engine::Signal<TeamId> warTeamLeft;
inline engine::Signal<TeamId> warTeamStateChanged;
inline engine::Signal<TeamId> warTeamBloodChanged;
inline engine::Signal<TeamId, CityId> warTeamStopped;
/// A team is to march to the city of a high order.
inline engine::Signal<TeamId, CityId> highOrderGiven;
