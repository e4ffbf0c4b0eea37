// The country war as the servers last sent it: the cities, fog and armies on its map, and the lord's teams
// and country. While the map is loaded, the signals of game/Network/packet/war.h publish each change.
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

/// What a team is doing. In an order to move, this is the purpose of the move.
enum PlayerState : int {
    E_PlayerState_Free = 1,
    E_PlayerState_Move,
    E_PlayerState_CWar,
    E_PlayerState_Battle,
    E_PlayerState_Solo, ///< in a duel
    E_PlayerState_Rest,
    E_PlayerState_Give_Way, ///< retreating
    E_PlayerState_Dart,     ///< charging
    E_PlayerState_Fight,
    E_PlayerState_BloodWar, ///< on a high order: attacking an enemy's city
    E_PlayerState_Defense,  ///< on a high order: defending a city of its own country
    E_PlayerState_Misty,    ///< fighting for a region in the fog
    E_PlayerState_Cell,     ///< in prison
};

/// The first two are states of a city; the others are effects shown on it.
enum COUNTRYWAR_CITY_STATE : int {
    COUNTRYWAR_CITY_PEACE = 1,
    COUNTRYWAR_CITY_BURN,
    COUNTRYWAR_CITY_LOCATION,
    COUNTRYWAR_CITY_SIEGE,
    COUNTRYWAR_CITY_ATTACK,
};

/// The lord's teams: 0 is his own, 1 to 3 are hired.
inline constexpr std::size_t warTeams = 4;
constexpr bool exists(TeamId team) { return team.value >= 0 && team.value < std::int64_t(warTeams); }

/// A region in the fog, from 0. The node that covers it on the map has the tag `region + 1`.
using FogId = Id<struct FogKind>;
inline constexpr std::size_t fogRegions = 42;
constexpr bool exists(FogId region) { return region.value >= 0 && region.value < std::int64_t(fogRegions); }

/// Whether the map of the war is loaded. war::State sets this flag. Without the map nothing listens for
/// changes of the war, so pushes about such changes are ignored.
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
    bool LockState = false;  ///< whether a neighbouring city can be taken only after this one has fallen
    bool CenterCity = false; ///< whether cities next to this one protect it
    bool Confusion = false;

    // `LockState`, `CenterCity` and `Confusion` as PackedCities sends them: one bit each.
    int flags() const { return LockState | CenterCity << 1 | Confusion << 2; }
    void setFlags(int flags) { LockState = flags & 1, CenterCity = flags & 2, Confusion = flags & 4; }
};
template <>
inline constexpr auto wire<WarCity> =
    fields<&WarCity::State, &WarCity::Country, &WarCity::LockState, &WarCity::CenterCity,
           &WarCity::Confusion>;

/// All cities as they are sent. `states` has one bit per city, 32 in each number; the last two bits are
/// unused.
struct PackedCities {
    std::vector<std::int64_t> states, flags;
    std::vector<COUNTRY_TYPE> owners;
};
template <>
inline constexpr auto wire<PackedCities> =
    fields<&PackedCities::states, &PackedCities::flags, &PackedCities::owners>;

/// The cities 1 to 256, without 168 and 169, which do not exist.
struct WarCities : std::vector<WarCity> {
    /// Returns nullopt if the lengths of the three lists do not match.
    static std::optional<WarCities> unpack(const PackedCities& packed);
    PackedCities pack() const;

    /// Returns nullptr if there is no such city.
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
    int MistyIndex = -1;    ///< the region's row of `misty`; -1 once the fog is lifted
    Count MonsterNums = 0;  ///< defenders left; at 0 the lord can lift the fog
    Count MonsterBlood = 0; ///< the defenders' remaining life, in percent
};
template <>
inline constexpr auto wire<FogSlot> =
    fields<&FogSlot::MistyIndex, &FogSlot::MonsterNums, &FogSlot::MonsterBlood>;
using FogSlots = std::array<FogSlot, fogRegions>;

/// An army from abroad.
struct ExpeditionEvent {
    ::Grid Grid;
    int Index = 0; ///< a row of `expendition`
    ::CityId CityID;
};
template <>
inline constexpr auto wire<ExpeditionEvent> =
    fields<&ExpeditionEvent::Grid, &ExpeditionEvent::Index, &ExpeditionEvent::CityID>;

struct CountryPattern {
    int SanGuoState = 1;  ///< who is at war with whom: a row of `countrystate`
    Count CountryNum = 0; ///< how many cities the lord's country holds
    int CountryLevel = 1;
};
template <>
inline constexpr auto wire<CountryPattern> =
    fields<&CountryPattern::SanGuoState, &CountryPattern::CountryNum, &CountryPattern::CountryLevel>;

/// What the blessings of each spirit beast give each team. 青龙 strengthens it for as many fights as 白虎
/// gives, and 朱雀 for as many as 玄武 gives.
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

/// Marks the fog of a region as lifted, after the lord has beaten its defenders.
void UpdateCityMistyState(FogId region);

// --- the lord's teams

struct TeamRecord {
    TeamId TeamIndex{-1};
    int TeamLevel = 0;
    ImageId TeamFace;  ///< portrait of the lord's own team
    GeneralId TeamRes; ///< the general whose figure the team has; a hired team uses his portrait too
    std::string TeamName;
    Count TeamBloodMax = 0, TeamBloodCur = 0;
    int TeamID = 0; ///< a row of `mercenary`; 0 for the lord's own team
    PlayerState TeamState = E_PlayerState_Free;
    CityId TeamCity;
    CityId TeamTarCity{-1};    ///< the city that the team is going to
    CityId TeamBloodWCity{-1}; ///< the city of its high order (blood war or defence)
    Count CellTime = -1;       ///< seconds left in prison, or -1
    FogId TeamMistyIndex{-1};  ///< the region in the fog that the team attacks
};
template <>
inline constexpr auto wire<TeamRecord> =
    fields<&TeamRecord::TeamIndex, &TeamRecord::TeamLevel, &TeamRecord::TeamFace, &TeamRecord::TeamRes,
           &TeamRecord::TeamName, &TeamRecord::TeamBloodMax, &TeamRecord::TeamBloodCur, &TeamRecord::TeamID,
           &TeamRecord::TeamState, &TeamRecord::TeamCity, &TeamRecord::TeamTarCity,
           &TeamRecord::TeamBloodWCity, &TeamRecord::CellTime, &TeamRecord::TeamMistyIndex>;

/// The lord's teams, sorted by `TeamIndex`.
struct WarTeams : std::vector<TeamRecord> {
    /// Returns nullptr if the lord has no such team.
    const TeamRecord* find(TeamId team) const;
    TeamRecord* find(TeamId team) { return const_cast<TeamRecord*>(std::as_const(*this).find(team)); }
    /// Adds a team, or replaces the one with the same number.
    void put(TeamRecord team);
};

/// For each of the hired teams 1 to 3: 1 if its contract has ended, otherwise 0.
struct TeamContracts {
    std::array<int, 3> ended{};

    /// Whether the contract of a team has ended.
    bool GetTeamLife(TeamId team) const { return team && exists(team) && ended[team.value - 1] == 1; }
};

struct WarPlayerRecord {
    COUNTRY_TYPE Country{};
    Count BloodTime = -1; ///< seconds left of the high order when the message came; -1 if there is none

    /// Which parts of the war's initial data have not arrived yet.
    bool citiesDue = false, teamsDue = false, fogDue = false, armiesDue = false;
};
template <>
inline constexpr auto wire<WarPlayerRecord> = fields<&WarPlayerRecord::Country, &WarPlayerRecord::BloodTime>;

extern ServerCache<WarTeams> server_CountryWarTeamMesDB;
extern ServerCache<TeamContracts> server_CountryWarTeamLifeDB;
/// The city where each team last stopped.
extern ServerCache<std::array<CityId, warTeams>> server_CountryWarTeamOrderDB;
extern ServerCache<WarPlayerRecord> server_CountryWarPalyerInfoDB;

// --- the lord's country

struct CountryStanding {
    COUNTRY_TYPE Country{};
    int Level = 0; ///< 10 is the highest
    Count Exp = 0;
};
template <>
inline constexpr auto wire<CountryStanding> =
    fields<&CountryStanding::Country, &CountryStanding::Level, &CountryStanding::Exp>;

struct CountryLevelRecord : CountryStanding {
    Count Power = 0;
    GeneralId NormalId, EliteId; ///< the leaders of its two armies
    std::string NormalArmyName, ElitedArmyName;
    int NormalArmyLv = 0, ElitedArmyLv = 0;
    CountryStanding Enemy_1, Enemy_2;
};
template <>
inline constexpr auto wire<CountryLevelRecord> = fields<
    fields<&CountryLevelRecord::Country, &CountryLevelRecord::Level, &CountryLevelRecord::Power,
           &CountryLevelRecord::Exp, &CountryLevelRecord::NormalId, &CountryLevelRecord::NormalArmyName,
           &CountryLevelRecord::NormalArmyLv, &CountryLevelRecord::EliteId,
           &CountryLevelRecord::ElitedArmyName, &CountryLevelRecord::ElitedArmyLv>,
    &CountryLevelRecord::Enemy_1, &CountryLevelRecord::Enemy_2>;

extern ServerCache<CountryLevelRecord> server_countryLevelUpDB;
