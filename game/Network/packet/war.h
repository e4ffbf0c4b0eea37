// The map of the country war: entering it, moving and healing teams, high orders, the fog, and the lord's
// country.
#pragma once

#include "engine/signal.h"
#include "game/Base/wire.h"
#include "game/Network/message.h"
#include "game/serverDB/war.h"

enum class WarEntry { Open = 1, Locked = 2 /*for this lord*/, Closed = 3 /*for everybody*/ };

/// Asks to enter the war. The callback stays: whatever else is answered later runs it again.
extern Request<Gives<WarEntry>>& Packet_CountryWarLoadFinish;
/// The map is loaded: the servers now push what is on it.
void reportWarMapLoaded();

/// Sends a team through these cities; the one where it stands is not among them. `PlayerState` tells what
/// for. Each order has a callback of its own, which runs if the team may go.
extern Request<Gives<>, TeamId, PlayerState, CountedList<CityId>>& Packet_CountryWarMove;

enum class Healing { Done = 1, NoTeam = 2, TooFewItems = 3, Busy = 4 };
extern Request<Gives<Healing>, TeamId, ItemId, Count> Packet_CountryWarEatBlood;
/// Buys a team out of prison. Gives whether it is free.
extern Request<Gives<TeamId, bool>, TeamId>& Packet_CountryWarUnlockCell;

/// Begins a high order: a blood war on an enemy's city, or holding one's own. Without a city the running one
/// is stopped. Gives whether that was done. How it ends is told by `server_BloorOrDefenseResultDB`.
extern Request<Gives<bool>, CityId, CountedList<TeamId>>& Packet_CountryWarStopHighOrder;

enum class MistyCityState { Lock = 1, Fight = 2, WaitUnlock = 3, Unlock = 4 };
/// Who holds a region in the fog.
struct MistyCity {
    MistyCityState state{};
    GeneralId general;
    int level = 0;
    std::string name;
    Count maxHP = 0, curHP = 0;
};
extern Request<Gives<MistyCity>, FogId>& Packet_CountryMistyCityInfo;

enum class MistyWarResult { Success = 1, Over = 2, Mismatch = 3 /*no team can go*/ };
extern Request<Gives<MistyWarResult>, FogId, CountedList<TeamId>>& Packet_CountryWarBeginMistyWar;

extern Request<Gives<>, COUNTRY_TYPE> Packet_GetCountryLevelUpData;
extern Request<Gives<>, COUNTRY_TYPE> Packet_CountryLevelUpOrder;

/// A push that nobody needs before the map is there.
struct MapPush : Push {
    MapPush(int id, Handler handler, Say failed = silence);
};

// The map is built in three steps, each once whenever the servers have begun to tell of the war.
inline engine::Signal<> warCitiesCame, warTeamsCame, warFogCame;
/// In place of the cities or the teams came a refusal, or what makes no sense.
inline engine::Signal<> warNotTold;

// What happens on the map, once it is there. The caches know it already.
inline engine::Signal<CityId, bool /*another owner*/, bool /*another state*/> warCityChanged;
/// Defenders of a region in the fog; the cache keeps what it had. Without a `MistyIndex` the fog is gone.
inline engine::Signal<FogId, const FogSlot&> warFogChanged;
/// An army came, moved or left: from one city to another, and none stands for abroad.
inline engine::Signal<const ExpeditionEvent&, CityId /*from*/, CityId /*to*/> expeditionMoved;

inline engine::Signal<TeamId, bool /*it is new*/> warTeamChanged;
inline engine::Signal<TeamId> warTeamLeft;
inline engine::Signal<TeamId> warTeamStateChanged;
inline engine::Signal<TeamId> warTeamBloodChanged;
inline engine::Signal<TeamId, CityId> warTeamStopped;
/// A team is to march to the city of a high order.
inline engine::Signal<TeamId, CityId> highOrderGiven;
