// The country war without the lord: its initial state, and what happens by itself. Fires start and end, and
// each kingdom's army wanders about.
#include "server/world/war.h"

#include "game/Base/templates.h"
#include "game/Main/CountryLevel/CountryLevelLogic.h"
#include "game/Network/PacketCmd.h"

using war::GetAroundLinkCity, war::GetMainCityByCountry, war::isKingdom;

namespace {

constexpr int borderFires = 9;
/// An army moves every `armyRests` seconds, and a fire ends every `fireLasts` seconds.
constexpr Count armyRests = 30, fireLasts = 240;

/// The kingdoms' cities that meet a condition, except capitals and cities under fog.
std::vector<CityId> openCities(Player& player, auto fits) {
    std::vector<CityId> found;
    war::Front front = frontOf(player);
    for (const war::CityRoadNode& city : war::cities())
        if (CityId id = city.CurNode; isKingdom(front.cities.GetCityCountry(id)) && !war::isCapital(id) &&
                                      !front.fogOver(id) && fits(id))
            found.push_back(id);
    return found;
}

std::vector<CityId> borderTowns(Player& player) {
    return openCities(player, [&](CityId city) { return rivalAt(War::of(player), city); });
}

bool concernsLord(const War& war, CityId city) {
    auto hasClones = [city](const Battle& battle) {
        return battle.mode == WatchMode::City && battle.target == city.value && !battle.clones.empty();
    };
    return war.order.city == city || war.isWatched(city) || std::ranges::any_of(war.battles, hasClones) ||
           std::ranges::count(war.teams, city, &TeamRecord::TeamCity) ||
           std::ranges::count(war.teams, city, &TeamRecord::TeamTarCity);
}

/// A random city of `cities` that burns or, if `burning` is false, one that does not. Skips the city that the
/// lord watches, the target of his high order, and the cities where his teams or their clones are or where
/// his teams want to go. Returns 0 if no city is left.
CityId pick(Player& player, std::vector<CityId> cities, bool burning) {
    std::erase_if(cities, [&](CityId city) {
        return frontOf(player).burns(city) != burning || concernsLord(War::of(player), city);
    });
    return cities.empty() ? CityId() : cities[player.dice.roll(0, std::ssize(cities) - 1)];
}

void light(Player& player, CityId city) {
    changeCity(player, city, War::of(player).cities.GetCityCountry(city), COUNTRYWAR_CITY_BURN);
}

/// Gives the lords of every kingdom a battle that they can reach without lifting any fog, and from which they
/// can charge on to another city.
void lightHomeFires(Player& player) {
    for (COUNTRY_TYPE kingdom : war::kingdoms) {
        war::Front front{War::of(player).cities, War::of(player).fog, kingdom};
        auto home = homeTowns(player, kingdom);
        auto leadsOn = [&](CityId city) {
            return !front.targetsFrom(city, war::E_CityEventState_Dart).empty();
        };
        while (std::ranges::none_of(home, [&](CityId city) { return front.burns(city) && leadsOn(city); })) {
            auto fitting = home;
            std::erase_if(fitting, [&](CityId city) { return !leadsOn(city); });
            CityId city = pick(player, fitting, false);
            // If all enemy cities are under fog, any city will do: teams can also charge from one burning
            // city to the next.
            if (!city) city = pick(player, home, false);
            if (!city) break;
            light(player, city);
        }
    }
}

/// Ends the fire of a city. If another kingdom borders on this city, a new fire starts in a border town, and
/// one time in three the city falls, unless its kingdom would have nothing left to defend.
void moveFire(Player& player, War& war) {
    CityId over = pick(player, openCities(player, [](CityId) { return true; }), true);
    if (!over) return;
    COUNTRY_TYPE owner = war.cities.GetCityCountry(over), rival = rivalAt(war, over);
    if (rival) light(player, pick(player, borderTowns(player), false));
    bool falls = rival && player.dice.roll(1, 3) == 1 && !isLastHomeTown(player, over);
    auto battle = std::ranges::find_if(war.battles, [&](const Battle& one) {
        return one.mode == WatchMode::City && one.target == over.value;
    });
    if (battle != war.battles.end() && (battle->joined || battle->result.Hurt > 0)) {
        // The lord, his teams or their clones have fought there, so the battle ends as if he had stayed, with
        // his rewards.
        constexpr int attackers = 0, defenders = 1;
        battle->others[falls ? defenders : attackers] = 0;
        fightRounds(player);
    } else {
        if (battle != war.battles.end()) war.battles.erase(battle);
        changeCity(player, over, falls ? rival : owner, COUNTRYWAR_CITY_PEACE);
    }
    lightHomeFires(player);
}

CityId campOf(COUNTRY_TYPE kingdom) { return GetAroundLinkCity(GetMainCityByCountry(kingdom)).at(0); }

/// Moves an army to a neighbouring city. Now and then it leaves the map and a new one appears.
void moveArmy(Player& player, War& war, Count step) {
    if (war.armies.empty()) return;
    ExpeditionEvent& army = war.armies[step % war.armies.size()];
    // An army whose city was removed by an update is replaced at once. If its own row was removed, it cannot
    // be replaced.
    auto kingdom = table("expendition").getDataById(army.Index).id<COUNTRY_TYPE>("CountryID");
    auto roads = GetAroundLinkCity(army.CityID);
    if ((step % 20 == 0 || roads.empty()) && isKingdom(kingdom)) {
        player.push(MS_C_BS_EXPEDITION_DELETE, army.Grid);
        army = {player.newGrid(), army.Index, campOf(kingdom)};
        if (war.sentToClient) player.push(MS_C_BS_EXPEDITION_DATA, std::vector{army});
        return;
    }
    if (roads.empty()) return;
    army.CityID = roads.at(player.dice.roll(0, std::ssize(roads) - 1));
    player.push(MS_C_BS_EXPEDITION_MOVE, army.Grid, army.CityID);
}

/// Makes a town that belongs to no kingdom the centre of a lock: the towns around it that the lord's kingdom
/// does not own have to be taken first.
void lockOne(War& war, const war::Front& front) {
    for (const war::CityRoadNode& town : war::cities()) {
        WarCity& centre = *war.cities.find(town.CurNode);
        if (isKingdom(centre.Country) || front.fogOver(town.CurNode)) continue;
        for (CityId around : GetAroundLinkCity(town.CurNode)) {
            bool locks = !front.owns(around) && !front.fogOver(around);
            war.cities.find(around)->LockState = locks;
            centre.CenterCity |= locks;
        }
        if (centre.CenterCity) return;
    }
}

void begin(Player& player, War& war) {
    war.cities.resize(war::cities().size());
    for (TableRow row : table("countrycity").rows())
        if (WarCity* city = war.cities.find(row.id<CityId>("CityID")))
            city->Country = row.id<COUNTRY_TYPE>("InitialCoun");
    // `misty` has one row per region, but ten for each of the last three regions: one per garrison. Each
    // region starts with its first row.
    for (int i = 0; i < int(fogRegions); ++i) {
        int row = i < 39 ? i + 1 : 40 + 10 * (i - 39);
        war.fog[i] = {row, table("misty").getDataById(row).number("ArmyNum"), 100};
    }
    lockOne(war, frontOf(player));
    for (int i = 0; i < 3; ++i) {
        COUNTRY_TYPE country = war::kingdoms[i];
        war.countries[i] = {country, 2 + i % 2};
        // One conquered city is enough for a kingdom's next level.
        war.countries[i].Exp = country::GetLevelUpMax(war.countries[i]) - 10 * (i + 2);
        if (TableRow army = table("expendition").first("CountryID", country))
            war.armies.push_back({player.newGrid(), army.id<int>(), campOf(country)});
    }
    war.rewards = {{0, 20000, "国战俸禄"}, {6, 5, "军中补给"}, {7, 3, "军中补给"}};
}

} // namespace

War& War::of(Player& player) {
    War& war = player.stored<War>();
    if (war.cities.empty()) begin(player, war);
    return war;
}

war::Front frontOf(Player& player) {
    return {War::of(player).cities, War::of(player).fog, countryOf(player)};
}

COUNTRY_TYPE rivalAt(const War& war, CityId city) {
    for (CityId other : GetAroundLinkCity(city))
        if (auto owner = war.cities.GetCityCountry(other);
            isKingdom(owner) && owner != war.cities.GetCityCountry(city))
            return owner;
    return {};
}

std::vector<CityId> homeTowns(Player& player, COUNTRY_TYPE kingdom) {
    war::Front front{War::of(player).cities, War::of(player).fog, kingdom};
    return openCities(player, [&](CityId city) {
        return front.owns(city) && !front.PathFinding(GetMainCityByCountry(kingdom), city).way.empty();
    });
}

bool isLastHomeTown(Player& player, CityId city) {
    COUNTRY_TYPE& owner = War::of(player).cities.find(city)->Country;
    const COUNTRY_TYPE kingdom = owner;
    bool before = !homeTowns(player, kingdom).empty();
    owner = {}; // other towns may only be reachable through this one
    bool after = !homeTowns(player, kingdom).empty();
    owner = kingdom;
    return before && !after;
}

void lightDailyFires(Player& player) {
    auto border = borderTowns(player);
    auto burning = std::ranges::count_if(border, [&](CityId city) { return frontOf(player).burns(city); });
    for (; burning < std::min<Count>(borderFires, std::ssize(border) / 3); ++burning)
        light(player, pick(player, border, false));
    lightHomeFires(player);
}

void moveFiresAndArmies(Player& player) {
    Count now = player.clock.now();
    if (now % armyRests == 0) moveArmy(player, War::of(player), now / armyRests);
    if (now % fireLasts == fireLasts - 1) moveFire(player, War::of(player));
}

static void pushCity(Player& player, CityId id, const WarCity& city) {
    player.push(MS_C_BS_CITY_STATE, std::array<Count, 4>{id.value, city.State, city.flags(), city.Country});
}

void unlock(Player& player, CityId id) {
    WarCities& cities = War::of(player).cities;
    WarCity* city = cities.find(id);
    if (!city || !std::exchange(city->LockState, false)) return;
    for (CityId centre : GetAroundLinkCity(id)) {
        auto locked = [&](CityId one) { return cities.GetCityLockByState2(one); };
        if (!cities.GetCityCenterByState2(centre) || std::ranges::any_of(GetAroundLinkCity(centre), locked))
            continue;
        cities.find(centre)->CenterCity = false;
        pushCity(player, centre, *cities.find(centre));
    }
}

void changeCity(Player& player, CityId id, COUNTRY_TYPE owner, COUNTRYWAR_CITY_STATE state) {
    constexpr int cityHasFallen = 24; ///< a row of `announcement`
    War& war = War::of(player);
    WarCity* city = war.cities.find(id);
    if (!city) return;
    COUNTRY_TYPE before = std::exchange(city->Country, owner);
    city->State = state;
    if (owner != before) unlock(player, id);
    pushCity(player, id, *city);
    if (owner == before) return;
    // A lord who watches the siege sees its result. The announcement would cover that.
    if (!war.isWatched(id))
        player.push(MS_C_CUSTOM_NOTICE, cityHasFallen,
                    fillTemplate(table("announcement").getDataById(cityHasFallen).text("text"),
                                 {std::string(nameOf(before)), std::string(war::GetCityNameByCityID(id)),
                                  std::string(nameOf(owner))}));
    player.push(MS_C_BS_WAR_COUNTRY_STATE, patternOf(player));
}
