// Battles of the country war as the lord watches them: their rounds, who stands on both sides, how they end
// and what waits for him afterwards.
#pragma once

#include <array>
#include <deque>
#include <string>
#include <vector>

#include "game/serverDB/gains.h"
#include "game/serverDB/war.h"

/// The battle for a city, or for a region in the fog.
enum class WatchMode { City = 1, Fog = 2 };

/// Attackers have the first side.
enum class WarSide { Attackers = 1, Defenders = 2 };

struct WatchFighter {
    GeneralId nImageID;
    COUNTRY_TYPE nCountry{};
    std::string strName;
    std::string strCH;
    int nLv = 0;
    Count nTotalHP = 0;
    Count nCurHP = 0;     ///< after the round
    Count nHPConsume = 0; ///< lost in it
    Count nNum = 0;       ///< who fights on his side, himself included
};
template <>
inline constexpr auto wire<WatchFighter> =
    std::tuple{&WatchFighter::nImageID, &WatchFighter::nCountry,   &WatchFighter::strName,
               &WatchFighter::strCH,    &WatchFighter::nLv,        &WatchFighter::nTotalHP,
               &WatchFighter::nCurHP,   &WatchFighter::nHPConsume, &WatchFighter::nNum};

struct CityWatchRecord {
    std::array<WatchFighter, 2> fightDB; ///< the attacker, then the defender
    int nWin = 0;                        ///< 0: the attacker falls, otherwise the defender
    Count statyTime = 0;                 ///< seconds that the round takes
};

/// A round as it travels.
struct WatchReport : CityWatchRecord {
    CityId city;
    Count total = 0; ///< seconds of the battle
};
template <>
inline constexpr auto wire<WatchReport> = std::tuple{
    nullptr,
    &WatchReport::city,
    &WatchReport::fightDB,
    &WatchReport::nWin,
    &WatchReport::statyTime,
    &WatchReport::total};

/// The rounds of the watched battle that wait to be shown, the oldest first.
struct CityWatch {
    std::deque<CityWatchRecord> rounds;
    CityId city;
    Count total = 0;
    bool watching = false; ///< the last request did not end it

    void DeleteBufferTableDB() {
        if (!rounds.empty()) rounds.pop_front();
    }
    void DeleteBufferData() { rounds.clear(); }
};

/// How many teams a country has at a contested city.
struct CityForce {
    COUNTRY_TYPE nCityState{};
    Count nCityNum = 0;
};
template <>
inline constexpr auto wire<CityForce> = std::tuple{&CityForce::nCityState, &CityForce::nCityNum};

struct CityForces : std::vector<std::vector<CityForce>> {
    const std::vector<CityForce>& of(WarSide side) const { return entry(*this, int(side)); }
};

/// The teams that are left in the watched battle.
struct WatchedTeams {
    std::vector<CityForce> attackers;
    COUNTRY_TYPE country{}; ///< that defends
    Count defenders = 0;
};
template <>
inline constexpr auto wire<WatchedTeams> =
    std::tuple{&WatchedTeams::attackers, &WatchedTeams::country, &WatchedTeams::defenders};

/// Colours the names in lists.
enum ArmyKind : int {
    EnumTypeName_E_Null,
    EnumTypeName_E_Player,
    EnumTypeName_E_Mercenaries = 3,
    EnumTypeName_E_Guard,
    EnumTypeName_E_Clone,
    EnumTypeName_E_Expendition,
    EnumTypeName_E_BahaumuteSrc, ///< the legion's spirit beast
};

struct WarListRecord {
    int lv = 0;
    std::string nameTeam, nameSelf; ///< the team's and its lord's
    PlayerState state{};
    ArmyKind nType{};
};
template <>
inline constexpr auto wire<WarListRecord> =
    std::tuple{&WarListRecord::lv, &WarListRecord::nameTeam, &WarListRecord::nameSelf, &WarListRecord::state,
               &WarListRecord::nType};

/// A page of those who fight on one side.
struct WarList {
    int page = 0;    ///< from 1
    Count teams = 0; ///< on all pages
    std::vector<WarListRecord> list;
};
template <>
inline constexpr auto wire<WarList> = std::tuple{nullptr, &WarList::page, &WarList::teams, &WarList::list};

/// One of the lord's teams in a list.
struct ListedTeam {
    TeamId Type{-1};
};
template <>
inline constexpr auto wire<ListedTeam> = std::tuple{&ListedTeam::Type};

struct WarResult {
    int win = 0;     ///< 1 or 0, and -1 for a high order, which is only over
    Count MaxLS = 0; ///< victories in a row
    Count Hurt = 0, Lost = 0;
    std::vector<CoinAmount> BaseReward;
    std::vector<ItemAmount> ItemReWard;
};
template <>
inline constexpr auto wire<WarResult> =
    std::tuple{&WarResult::win,  &WarResult::MaxLS,      &WarResult::Hurt,
               &WarResult::Lost, &WarResult::BaseReward, &WarResult::ItemReWard};

/// What waits to be claimed. Entries without a `num` stand for nothing.
struct WarReward {
    int id = 0; ///< counted from 0; the rows of `wargrid`, which say what it is, from 1
    Count num = 0;
    std::string name;
};
template <>
inline constexpr auto wire<WarReward> = std::tuple{&WarReward::id, &WarReward::num, &WarReward::name};

extern ServerCache<CityWatch> server_getCountryWarInfo;
extern ServerCache<WatchedTeams> server_CityWarTeamNum;
extern ServerCache<std::vector<ListedTeam>> server_FogWarTeam; ///< the lord's teams in the watched battle
extern ServerCache<CityForces> server_getCityFightCountryInfo;
extern ServerCache<WarList> server_getWarList;
extern ServerCache<std::vector<ListedTeam>> server_getWarTCDB; ///< those that may charge or retreat
extern ServerCache<WarResult> server_countrywarResultDB;       ///< of the watched battle
extern ServerCache<WarResult> server_SingleResultDB;           ///< of a duel
extern ServerCache<WarResult> server_BloorOrDefenseResultDB;   ///< of a high order
extern ServerCache<std::vector<WarReward>> server_RewardDB;
