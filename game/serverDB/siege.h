// The battles of the country war that the lord watches: their rounds, both sides, the results, and the
// rewards to claim.
#pragma once

#include <array>
#include <deque>
#include <string>
#include <vector>

#include "game/serverDB/gains.h"
#include "game/serverDB/war.h"

/// Whether the watched battle is for a city or for a region in the fog.
enum class WatchMode { City = 1, Fog = 2 };

enum class WarSide { Attackers = 1, Defenders = 2 };

struct WatchFighter {
    GeneralId nImageID;
    COUNTRY_TYPE nCountry{};
    std::string strName;
    std::string strCH;
    int nLv = 0;
    Count nTotalHP = 0;
    Count nCurHP = 0;     ///< life after the round
    Count nHPConsume = 0; ///< life lost in the round
    Count nNum = 0;       ///< fighters on his side, including himself
};
template <>
inline constexpr auto wire<WatchFighter> =
    fields<&WatchFighter::nImageID, &WatchFighter::nCountry, &WatchFighter::strName, &WatchFighter::strCH,
           &WatchFighter::nLv, &WatchFighter::nTotalHP, &WatchFighter::nCurHP, &WatchFighter::nHPConsume,
           &WatchFighter::nNum>;

struct CityWatchRecord {
    std::array<WatchFighter, 2> fightDB; ///< the attacker, then the defender
    int nWin = 0;                        ///< 0: the defender wins, otherwise the attacker
    Count statyTime = 0;                 ///< seconds for which the round is shown
};

/// A round of the watched battle, as the server sends it.
struct WatchReport : CityWatchRecord {
    CityId city;
    Count total = 0; ///< length of the battle in seconds
};
template <>
inline constexpr auto wire<WatchReport> =
    fields<nullptr, &WatchReport::city, &WatchReport::fightDB, &WatchReport::nWin, &WatchReport::statyTime,
           &WatchReport::total>;

/// The rounds of the watched battle that wait to be shown, the oldest first.
struct CityWatch {
    std::deque<CityWatchRecord> rounds;
    CityId city;
    Count total = 0;
    bool watching = false; ///< whether the client watches a battle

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
inline constexpr auto wire<CityForce> = fields<&CityForce::nCityState, &CityForce::nCityNum>;

struct CityForces : std::vector<std::vector<CityForce>> {
    const std::vector<CityForce>& of(WarSide side) const { return nthOrEmpty(*this, int(side)); }
};

/// The teams left in the watched battle.
struct WatchedTeams {
    std::vector<CityForce> attackers;
    COUNTRY_TYPE country{}; ///< the defending country
    Count defenders = 0;
};
template <>
inline constexpr auto wire<WatchedTeams> =
    fields<&WatchedTeams::attackers, &WatchedTeams::country, &WatchedTeams::defenders>;

/// The kind of a team, which sets the colour of its name in lists.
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
    std::string nameTeam, nameSelf; ///< names of the team and of its lord
    PlayerState state{};
    ArmyKind nType{};
};
template <>
inline constexpr auto wire<WarListRecord> =
    fields<&WarListRecord::lv, &WarListRecord::nameTeam, &WarListRecord::nameSelf, &WarListRecord::state,
           &WarListRecord::nType>;

/// A page of the list of teams that fight on one side.
struct WarList {
    int page = 0;    ///< from 1
    Count teams = 0; ///< number of teams on all pages together
    std::vector<WarListRecord> list;
};
template <>
inline constexpr auto wire<WarList> = fields<nullptr, &WarList::page, &WarList::teams, &WarList::list>;

/// One of the lord's teams in a list.
struct ListedTeam {
    TeamId Type{-1};
};
template <>
inline constexpr auto wire<ListedTeam> = fields<&ListedTeam::Type>;

struct WarResult {
    int win = 0;     ///< 1 won, 0 lost; -1 for a high order, which has no winner
    Count MaxLS = 0; ///< most victories in a row
    Count Hurt = 0, Lost = 0;
    std::vector<CoinAmount> BaseReward;
    std::vector<ItemAmount> ItemReWard;
};
template <>
inline constexpr auto wire<WarResult> =
    fields<&WarResult::win, &WarResult::MaxLS, &WarResult::Hurt, &WarResult::Lost, &WarResult::BaseReward,
           &WarResult::ItemReWard>;

/// A reward to be claimed; empty if `num` is 0.
struct WarReward {
    int id = 0; ///< from 0; row `id + 1` of `wargrid` describes the reward
    Count num = 0;
    std::string name;
};
template <>
inline constexpr auto wire<WarReward> = fields<&WarReward::id, &WarReward::num, &WarReward::name>;

extern ServerCache<CityWatch> server_getCountryWarInfo;
extern ServerCache<WatchedTeams> server_CityWarTeamNum;
/// The lord's teams in the watched battle; only sent if that battle is for a region in the fog.
extern ServerCache<std::vector<ListedTeam>> server_FogWarTeam;
extern ServerCache<CityForces> server_getCityFightCountryInfo;
extern ServerCache<WarList> server_getWarList;
/// The lord's teams that can charge or retreat.
extern ServerCache<std::vector<ListedTeam>> server_getWarTCDB;
extern ServerCache<WarResult> server_countrywarResultDB;     ///< result of the watched battle
extern ServerCache<WarResult> server_SingleResultDB;         ///< result of the last duel
extern ServerCache<WarResult> server_BloorOrDefenseResultDB; ///< result of the last high order
extern ServerCache<std::vector<WarReward>> server_RewardDB;
