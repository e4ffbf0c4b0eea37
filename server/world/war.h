// The country war of one lord. His teams march and fight in real time; all other fighters are simulated. A
// city burns while it is under attack. A battle goes on only while the lord's teams or their clones fight in
// it, or while he watches it.
#pragma once

#include "game/Main/CountryWar/CountryWarLogic.h"
#include "game/serverDB/siege.h"
#include "server/player.h"

inline constexpr Count captivity = 600; ///< seconds that a beaten team spends in prison

/// A team on its way.
struct March {
    TeamId team;
    PlayerState purpose{};
    std::vector<CityId> way; ///< the cities still to be reached
    Count arrives = 0;       ///< when the team reaches the first city of `way`
    Count millis = 0;        ///< milliseconds to add to `arrives`
};

struct Battle {
    WatchMode mode{};
    std::int64_t target = 0; ///< a city, or a region of the fog
    // Each of these arrays has a value for the attackers, and then one for the defenders.
    std::array<COUNTRY_TYPE, 2> country{};
    std::array<Count, 2> others{};        ///< number of simulated fighters beside the lord's teams
    std::array<Count, 2> blood{100, 100}; ///< life of the foremost simulated fighter, in percent
    int level = 1;                        ///< approximate level of the simulated fighters
    std::string guards;                   ///< what the simulated defenders are called
    /// The clones of the lord's teams. They are simulated too, and fight before the others of his side.
    std::vector<TeamRecord> clones;

    WatchReport round;
    bool scouted = false;         ///< whether watching it has been counted for the lord's missions
    bool joined = false;          ///< whether he or one of his teams has fought in it
    TeamId fighter{-1};           ///< the lord's team that fights this round, or -1
    Count blessed = 0;            ///< how much its blessings strengthen it in this round
    Count roundEnds = 0;          ///< when the current round ends; 0 while the battle is paused
    Count fought = 0, streak = 0; ///< rounds so far; victories of the lord since his last defeat
    WarResult result;
};

struct HighOrder {
    CityId city;
    Count ends = 0;
    std::vector<TeamId> waiting; ///< teams that the client has not sent to the order's city yet
    /// The results of all finished battles for the order's city, added up.
    WarResult result;
};

struct War {
    static constexpr auto name = "war";
    WarCities cities;
    FogSlots fog;
    WarTeams teams; ///< here `CellTime` is the moment of release, not the seconds left
    std::vector<March> marches;
    HighOrder order; ///< has no city if no high order is running
    GridList<ExpeditionEvent> armies;
    std::array<std::array<Count, SpiritBeast_Corps>, warTeams> blessings{}; ///< as in `Blessings`
    std::array<CountryStanding, 3> countries;
    std::vector<WarReward> rewards;
    Count day = 0;
    COUNTRY_TYPE country{}; ///< the lord's kingdom when he last entered the war
    int situation = 1;      ///< as in `CountryPattern`
    Count rested = 0;       ///< the moment up to which idle teams have recovered
    std::vector<Battle> battles;

    // What the client watches, and what it was last sent; not saved.
    std::optional<std::pair<WatchMode, std::int64_t>> watched;
    TeamContracts contractsSent;
    bool sentToClient = false; ///< whether the client has received the war's initial data

    /// The lord's war. It is set up on first use.
    static War& of(Player& player);
    bool isWatched(const Battle& battle) const { return watched == std::pair(battle.mode, battle.target); }
    bool isWatched(CityId city) const { return watched == std::pair(WatchMode::City, city.value); }
};
template <>
inline constexpr auto wire<March> =
    fields<&March::team, &March::purpose, &March::way, &March::arrives, &March::millis>;
template <>
inline constexpr auto wire<Battle> =
    fields<&Battle::mode, &Battle::target, &Battle::country, &Battle::others, &Battle::blood, &Battle::level,
           &Battle::guards, &Battle::clones, &Battle::round, &Battle::scouted, &Battle::joined,
           &Battle::fighter, &Battle::blessed, &Battle::roundEnds, &Battle::fought, &Battle::streak,
           &Battle::result>;
template <>
inline constexpr auto wire<HighOrder> =
    fields<&HighOrder::city, &HighOrder::ends, &HighOrder::waiting, &HighOrder::result>;
template <>
inline constexpr auto wire<War> =
    fields<&War::cities, &War::fog, &War::teams, &War::marches, &War::order, &War::armies, &War::blessings,
           &War::countries, &War::rewards, &War::day, &War::country, &War::situation, &War::rested,
           &War::battles>;

inline COUNTRY_TYPE countryOf(const Player& player) { return COUNTRY_TYPE(player.main.nCountry); }
war::Front frontOf(Player& player);
std::string_view nameOf(COUNTRY_TYPE country);
/// What the client shows about the kingdoms. Also updates `War::situation`.
CountryPattern patternOf(Player& player);

/// Another kingdom that owns a neighbouring city, or 0.
COUNTRY_TYPE rivalAt(const War& war, CityId city);
/// A kingdom's cities that its teams can reach from the capital, without the capital itself.
std::vector<CityId> homeTowns(Player& player, COUNTRY_TYPE kingdom);
/// Whether the city's kingdom would have no homeTowns() left without this city.
bool isLastHomeTown(Player& player, CityId city);
/// Sets border towns on fire until enough of them burn, and in each kingdom a town that its teams can reach
/// from the capital, unless one burns already. Call it every day, so that kingdoms always have a battle.
void lightDailyFires(Player& player);
/// Starts and ends fires and moves the kingdoms' armies when it is time. Call it every second.
void moveFiresAndArmies(Player& player);
/// Stops a city from protecting the centre of a lock, which opens if no other city protects it.
void unlock(Player& player, CityId city);
/// Changes the owner and the state of a city, and tells the client.
void changeCity(Player& player, CityId city, COUNTRY_TYPE owner, COUNTRYWAR_CITY_STATE state);
/// Pushes a team to the client. Call it after changing the team.
void pushTeam(Player& player, const TeamRecord& team);
/// Whether a team can be sent on a march with this purpose. A hired team whose contract has ended cannot, and
/// a team in a blood war cannot be called away.
bool mayMarch(Player& player, const TeamRecord& team, PlayerState purpose);
/// Changes what the blessings of a beast give a team, and tells the client.
void addBlessing(Player& player, TeamId team, SpiritBeastIndex beast, Count more);
/// Stops a team in a city. If the city is contested, the team fights there. A team in an enemy capital
/// returns home instead.
void stopTeam(Player& player, TeamRecord& team, CityId city);
/// Ends the high order and pushes its results.
void endHighOrder(Player& player);
/// Adds the result of a battle for the order's city to the results of the order.
void addBattleResult(HighOrder& order, const WarResult& battle);
/// Adds to the rewards that the lord can claim.
void addWarRewards(Player& player, const std::vector<WarReward>& rewards);

/// Adds experience to the lord's kingdom.
void creditCountry(Player& player, Count exp);
/// Gives the other two kingdoms a day's experience, and a new level if that is enough. Call it every day.
void growOtherCountries(Player& player);
/// The powers of Wei, Shu and Wu, which grow with their cities. The lord's own power adds to his kingdom's.
std::array<Count, 3> powersOf(Player& player);

/// Puts an enemy whom the lord's team has beaten into the lord's prison.
void takePrisoner(Player& player, const std::string& name);
/// Gives a lord who is no beginner some prisoners, with records of their capture.
void fillPrison(Player& player);

/// The battle for a city or region, started if necessary; nullptr if there is no reason to fight.
Battle* findOrStartBattle(Player& player, WatchMode mode, std::int64_t target);
/// The leader of the next army that defends a region of the fog.
GeneralId nextDefender(const War& war, FogId region);
/// Advances the battles: ends rounds and starts new ones. Call it every second.
void fightRounds(Player& player);
