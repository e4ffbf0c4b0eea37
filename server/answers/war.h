// The country war as one lord meets it. His teams march and fight in real time; the other people of this war
// are prepared. Battles go on while he takes part in them or looks on.
#pragma once

#include "game/Main/CountryWar/CountryWarLogic.h"
#include "game/serverDB/siege.h"
#include "server/player.h"

inline constexpr Count captivity = 600; ///< seconds that a beaten team spends in prison

/// A team under way.
struct March {
    TeamId team;
    PlayerState purpose{};
    std::vector<CityId> way; ///< still before it
    Count arrives = 0;       ///< at the first of them
    Count millis = 0;        ///< and so much after that second
};

struct Battle {
    WatchMode mode{};
    std::int64_t target = 0; ///< a city, or a region in the fog
    // Attackers, then defenders.
    std::array<COUNTRY_TYPE, 2> country{};
    std::array<Count, 2> others{};        ///< who fight beside the lord's teams
    std::array<Count, 2> blood{100, 100}; ///< of the foremost of them
    int level = 1;                        ///< theirs, more or less
    Count clones = 0;                     ///< so many of the foremost on the lord's side are copies
    TeamRecord cloned;                    ///< of this team

    WatchReport round;
    TeamId fighter{-1};           ///< the lord's team that fights the round
    Count roundEnds = 0;          ///< 0 while nobody cares
    Count fought = 0, streak = 0; ///< rounds of the lord's teams, and victories since their last defeat
    WarResult result;
};

struct HighOrder {
    CityId city;
    Count ends = 0;
    WarResult result; ///< of the battles for its city that are over; not saved
};

struct War {
    static constexpr auto name = "war";
    WarCities cities;
    FogSlots fog;
    WarTeams teams; ///< `CellTime` is the moment when a prisoner goes free
    std::vector<March> marches;
    HighOrder order; ///< no city: none is running
    GridList<ExpeditionEvent> armies;
    std::array<std::array<Count, SpiritBeast_Corps>, warTeams> blessings{};
    std::array<CountryStanding, 3> countries;
    std::vector<WarReward> rewards;
    Count day = 0;
    COUNTRY_TYPE country{}; ///< the lord's, when he was last here

    // Not saved: battles are taken up again by whoever stands in them.
    std::vector<Battle> battles;
    std::optional<std::pair<WatchMode, std::int64_t>> watched;
    TeamContracts contractsTold;
    bool told = false; ///< the client has been told of this war

    /// The lord's war; it begins when he first asks for it.
    static War& of(Player& player);
    bool isWatched(const Battle& battle) const { return watched == std::pair(battle.mode, battle.target); }
};
template <>
inline constexpr auto wire<March> =
    std::tuple{&March::team, &March::purpose, &March::way, &March::arrives, &March::millis};
template <>
inline constexpr auto wire<HighOrder> = std::tuple{&HighOrder::city, &HighOrder::ends};
template <>
inline constexpr auto wire<War> =
    std::tuple{&War::cities,    &War::fog,       &War::teams,   &War::marches, &War::order,  &War::armies,
               &War::blessings, &War::countries, &War::rewards, &War::day,     &War::country};

inline COUNTRY_TYPE countryOf(const Player& player) { return COUNTRY_TYPE(player.main.nCountry); }
war::Front frontOf(Player& player);
std::string_view nameOf(COUNTRY_TYPE country);
CountryPattern patternOf(Player& player);

/// Another kingdom that has a city next to this one, or none.
COUNTRY_TYPE rivalAt(const War& war, CityId city);
/// Every day some towns are fought for: at the borders, and one near each capital.
void kindle(Player& player);
/// Lets another second pass for fires and for armies from abroad.
void stir(Player& player);
/// A city has another owner or state.
void changeCity(Player& player, CityId city, COUNTRY_TYPE owner, COUNTRYWAR_CITY_STATE state);
/// Tells all about a team, after it was changed.
void showTeam(Player& player, const TeamRecord& team);
/// A team stays in a city, and fights if it has to.
void halt(Player& player, TeamRecord& team, CityId city);
/// The high order is over, and the lord is told what it has brought.
void endHighOrder(Player& player);
/// Counts what a battle for its city has brought.
void credit(HighOrder& order, const WarResult& battle);
/// Puts something on the pile of what the lord can claim.
void earn(Player& player, const std::vector<WarReward>& rewards);

/// The lord has earned experience for his kingdom.
void creditCountry(Player& player, Count exp);

/// A team of the lord has beaten somebody, who goes to his prison.
void takePrisoner(Player& player, const std::string& name);

/// The battle at a place, begun if need be; nullptr where there is peace.
Battle* battleAt(Player& player, WatchMode mode, std::int64_t target);
/// Lets battles go on for another second.
void fightRounds(Player& player);
