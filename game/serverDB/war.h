// The war of the three kingdoms as the servers last told it: the cities of its map, the fog, the armies under
// way, and the lord's own teams and country. What changes while the map stands is announced by the signals of
// game/Network/packet/war.h.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/spirit.h"

enum COUNTRY_TYPE : int {
    COUNTRY_TYPE_WEI = 1,
    COUNTRY_TYPE_SHU,
    COUNTRY_TYPE_WU,
    COUNTRY_TYPE_QUN,
    COUNTRY_TYPE_BEIDI, ///< this and the next two: peoples of the border
    COUNTRY_TYPE_XIRONG,
    COUNTRY_TYPE_DONGYI,
    COUNTRY_TYPE_HUANG,
};

/// What a team is doing. Orders to move name their purpose in the same way.
enum PlayerState : int {
    E_PlayerState_Free = 1,
    E_PlayerState_Move,
    E_PlayerState_CWar,
    E_PlayerState_Battle,
    E_PlayerState_Solo, ///< in a duel
    E_PlayerState_Rest,
    E_PlayerState_Give_Way, ///< on retreat
    E_PlayerState_Dart,     ///< charging
    E_PlayerState_Fight,
    E_PlayerState_BloodWar, ///< the high order on an enemy's city
    E_PlayerState_Defense,  ///< and that on one of the own country
    E_PlayerState_Misty,    ///< fighting for a region in the fog
    E_PlayerState_Cell,     ///< in prison
};

/// The first two are states of a city; the others name effects that stand over it.
enum COUNTRYWAR_CITY_STATE : int {
    COUNTRYWAR_CITY_PEACE = 1,
    COUNTRYWAR_CITY_BURN,
    COUNTRYWAR_CITY_LOCATION,
    COUNTRYWAR_CITY_SIEGE,
    COUNTRYWAR_CITY_ATTACK,
};

/// The lord's teams are 0, his own, and 1 to 3, those that he has hired.
inline constexpr std::size_t warTeams = 4;
constexpr bool exists(TeamId team) { return team.value >= 0 && team.value < std::int64_t(warTeams); }

/// A region in the fog, from 0; its cover on the map has the next higher number.
using FogId = Id<struct FogKind>;
inline constexpr std::size_t fogRegions = 42;
constexpr bool exists(FogId region) { return region.value >= 0 && region.value < std::int64_t(fogRegions); }

/// Whether the map of the war is there. It says so itself once its teams stand on it, and takes it back when
/// it goes. Until then there is nobody to tell of changes.
struct WarMapFlag : AnyCache {
    using AnyCache::AnyCache;
    operator bool() const { return up; }
    WarMapFlag& operator=(bool now) { return up = now, *this; }
    void reset() override { up = false; }

private:
    bool up = false;
};
extern WarMapFlag g_IsUnlockCountryWar;

// --- the map

struct WarCity {
    COUNTRYWAR_CITY_STATE State = COUNTRYWAR_CITY_PEACE;
    COUNTRY_TYPE Country{};
    bool LockState = false;  ///< closed in by the centre of a lock
    bool CenterCity = false; ///< such a centre
    bool Confusion = false;

    // The last three as they travel, a bit each.
    int flags() const { return LockState | CenterCity << 1 | Confusion << 2; }
    void setFlags(int flags) { LockState = flags & 1, CenterCity = flags & 2, Confusion = flags & 4; }
};
template <>
inline constexpr auto wire<WarCity> = std::tuple{
    &WarCity::State, &WarCity::Country, &WarCity::LockState, &WarCity::CenterCity, &WarCity::Confusion};

/// All cities as they travel: the states as bits, 32 in a number with two spare ones at the end.
struct PackedCities {
    std::vector<std::int64_t> states, flags;
    std::vector<COUNTRY_TYPE> owners;
};
template <>
inline constexpr auto wire<PackedCities> =
    std::tuple{&PackedCities::states, &PackedCities::flags, &PackedCities::owners};

/// The cities 1 to 256, without 168 and 169, which do not exist.
struct WarCities : std::vector<WarCity> {
    /// Nothing when the three lists do not belong together.
    static std::optional<WarCities> unpack(const PackedCities& packed);
    PackedCities pack() const;

    /// nullptr for a city that there is not.
    const WarCity* find(CityId city) const;
    WarCity* find(CityId city) { return const_cast<WarCity*>(std::as_const(*this).find(city)); }

    // Single values of a city; 0 or false when there is no such city.
    COUNTRY_TYPE GetCityCountry(CityId city) const {
        return find(city) ? find(city)->Country : COUNTRY_TYPE();
    }
    COUNTRYWAR_CITY_STATE GetCityState(CityId city) const {
        return find(city) ? find(city)->State : COUNTRYWAR_CITY_STATE();
    }
    bool GetCityLockByState2(CityId city) const { return find(city) && find(city)->LockState; }
    bool GetCityCenterByState2(CityId city) const { return find(city) && find(city)->CenterCity; }
};

struct FogSlot {
    int MistyIndex = -1;    ///< the row of `misty` that it shows; -1 where the fog is gone
    Count MonsterNums = 0;  ///< defenders left; without any it waits to be opened
    Count MonsterBlood = 0; ///< of their life, in percent
};
template <>
inline constexpr auto wire<FogSlot> =
    std::tuple{&FogSlot::MistyIndex, &FogSlot::MonsterNums, &FogSlot::MonsterBlood};
using FogSlots = std::array<FogSlot, fogRegions>;

/// An army from abroad.
struct ExpeditionEvent {
    ::Grid Grid;
    int Index = 0; ///< a row of `expendition`
    ::CityId CityID;
};
template <>
inline constexpr auto wire<ExpeditionEvent> =
    std::tuple{&ExpeditionEvent::Grid, &ExpeditionEvent::Index, &ExpeditionEvent::CityID};

struct CountryPattern {
    int SanGuoState = 1;  ///< who is at war with whom: a row of `countrystate`
    Count CountryNum = 0; ///< cities of the lord's country
    int CountryLevel = 1;
};
template <>
inline constexpr auto wire<CountryPattern> =
    std::tuple{&CountryPattern::SanGuoState, &CountryPattern::CountryNum, &CountryPattern::CountryLevel};

/// How the spirit beasts have blessed the teams.
struct Blessings {
    std::array<std::array<Count, SpiritBeast_Corps>, warTeams> counts{};

    Count of(TeamId team, SpiritBeastIndex beast) const {
        return exists(team) && beast >= 1 && beast <= SpiritBeast_Corps ? counts[team.value][beast - 1] : 0;
    }
};

extern ServerCache<WarCities> server_CountryWarAllMesDB;
extern ServerCache<FogSlots> server_CountryWarMistyMesDB;
extern ServerCache<GridList<ExpeditionEvent>> server_CountryWarExpeditionMesDB;
extern ServerCache<CountryPattern> server_CountryPattern;
extern ServerCache<Blessings> server_CountryAnimalBuffDB;

/// The lord has opened a region whose defenders are beaten: no fog bars the way there any more.
void UpdateCityMistyState(FogId region);

// --- the lord's teams

struct TeamRecord {
    TeamId TeamIndex{-1};
    int TeamLevel = 0;
    ImageId TeamFace;  ///< the head of the lord's own team
    GeneralId TeamRes; ///< whose figure stands for the team, and the head of a hired one
    std::string TeamName;
    Count TeamBloodMax = 0, TeamBloodCur = 0;
    int TeamID = 0; ///< a row of `mercenary`; none for the lord's own
    PlayerState TeamState = E_PlayerState_Free;
    CityId TeamCity;
    CityId TeamTarCity{-1};    ///< where it goes
    CityId TeamBloodWCity{-1}; ///< the city of its high order
    Count CellTime = -1;       ///< seconds left in prison, or -1
    FogId TeamMistyIndex{-1};  ///< the region that it attacks
};
template <>
inline constexpr auto wire<TeamRecord> = std::tuple{
    &TeamRecord::TeamIndex,    &TeamRecord::TeamLevel,     &TeamRecord::TeamFace,
    &TeamRecord::TeamRes,      &TeamRecord::TeamName,      &TeamRecord::TeamBloodMax,
    &TeamRecord::TeamBloodCur, &TeamRecord::TeamID,        &TeamRecord::TeamState,
    &TeamRecord::TeamCity,     &TeamRecord::TeamTarCity,   &TeamRecord::TeamBloodWCity,
    &TeamRecord::CellTime,     &TeamRecord::TeamMistyIndex};

/// In the order of their numbers.
struct WarTeams : std::vector<TeamRecord> {
    /// nullptr when the lord has no such team.
    const TeamRecord* find(TeamId team) const;
    TeamRecord* find(TeamId team) { return const_cast<TeamRecord*>(std::as_const(*this).find(team)); }
    /// Adds a team, or replaces the one that has its number.
    void put(TeamRecord team);
};

/// Of the hired teams 1 to 3: 1 when the contract has run out, 0 while it holds.
struct TeamContracts {
    std::array<int, 3> ended{};

    bool GetTeamLife(TeamId team) const { return team && exists(team) && ended[team.value - 1] == 1; }
};

struct WarPlayerRecord {
    COUNTRY_TYPE Country{};
    Count BloodTime = -1; ///< seconds that a high order still ran when this came; -1 without one

    /// What is still to come since the servers began to tell of the war.
    bool citiesDue = false, teamsDue = false, fogDue = false, armiesDue = false;
};
template <>
inline constexpr auto wire<WarPlayerRecord> =
    std::tuple{&WarPlayerRecord::Country, &WarPlayerRecord::BloodTime};

extern ServerCache<WarTeams> server_CountryWarTeamMesDB;
extern ServerCache<TeamContracts> server_CountryWarTeamLifeDB;
extern ServerCache<std::array<CityId, warTeams>> server_CountryWarTeamOrderDB; ///< where each stopped last
extern ServerCache<WarPlayerRecord> server_CountryWarPalyerInfoDB;

// --- the lord's country

struct CountryStanding {
    COUNTRY_TYPE Country{};
    int Level = 0; ///< 10 is the highest
    Count Exp = 0;
};
template <>
inline constexpr auto wire<CountryStanding> =
    std::tuple{&CountryStanding::Country, &CountryStanding::Level, &CountryStanding::Exp};

struct CountryLevelRecord : CountryStanding {
    Count Power = 0;
    GeneralId NormalId, EliteId; ///< the leaders of its two armies
    std::string NormalArmyName, ElitedArmyName;
    int NormalArmyLv = 0, ElitedArmyLv = 0;
    CountryStanding Enemy_1, Enemy_2;
};
template <>
inline constexpr auto wire<CountryLevelRecord> = std::tuple{
    std::tuple{&CountryLevelRecord::Country, &CountryLevelRecord::Level, &CountryLevelRecord::Power,
               &CountryLevelRecord::Exp, &CountryLevelRecord::NormalId, &CountryLevelRecord::NormalArmyName,
               &CountryLevelRecord::NormalArmyLv, &CountryLevelRecord::EliteId,
               &CountryLevelRecord::ElitedArmyName, &CountryLevelRecord::ElitedArmyLv},
    &CountryLevelRecord::Enemy_1, &CountryLevelRecord::Enemy_2};

extern ServerCache<CountryLevelRecord> server_countryLevelUpDB;
