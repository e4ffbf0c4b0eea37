// The lord in the country war: his teams' marches, his orders, and what the client is sent when he enters.
#include "server/world/war.h"

#include <cmath>
#include <tuple>

#include "game/Main/Corps/CorpsSpirit/CorpsSpiritLogic.h"
#include "game/Main/CountryWar/Hud/rules.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/war.h"
#include "game/Rules/costs.h"
#include "game/Rules/gate.h"
#include "game/Rules/things.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/missionsets.h"
#include "server/world/progress.h"

namespace {

/// Seconds between two recoveries of idle teams; the design table's value is for a war that takes days.
constexpr Count healsEvery = 30;
/// The server starts marches this many seconds late. Otherwise it would stop a team before the client's map
/// shows the team arriving.
constexpr Count departure = 2;
const CityId nowhere(-1);

Count fullBlood() { return globalParameter("CorpsHP", 1); }
CityId homeOf(const Player& player) { return war::GetMainCityByCountry(countryOf(player)); }

// --- the lord's teams

/// A team as the client receives it. `CellTime` becomes the seconds left in prison. If the team still has to
/// march to the city of a high order, this city becomes its target: after a reconnect, the client then sends
/// the team there.
TeamRecord asSent(Player& player, TeamRecord team) {
    if (team.CellTime >= 0) team.CellTime = player.secondsUntil(team.CellTime, captivity);
    if (team.TeamBloodWCity && std::ranges::count(player.stored<War>().order.waiting, team.TeamIndex))
        team.TeamTarCity = team.TeamBloodWCity;
    return team;
}

/// Ends the high order if all its teams have been captured or dismissed, so that the lord can give another.
void endLostOrder(Player& player) {
    const War& war = War::of(player);
    if (war.order.city && !std::ranges::count(war.teams, war.order.city, &TeamRecord::TeamBloodWCity))
        endHighOrder(player);
}

void dismiss(Player& player, War& war, TeamId team) {
    std::erase_if(war.marches, [&](const March& march) { return march.team == team; });
    if (std::erase_if(war.teams, [&](const TeamRecord& one) { return one.TeamIndex == team; }))
        player.push(MS_C_BS_CREATE_MERCENARY_DATA, team);
    endLostOrder(player);
}

/// Whether the lord has a new level, name or figure, which his team does not show yet.
bool isOutdated(const TeamRecord& own, const MainDataRecord& main) {
    return std::tie(own.TeamLevel, own.TeamName, own.TeamFace, own.TeamRes) !=
           std::tie(main.level, main.name, main.nHeadID, main.nModeID);
}

/// Updates the teams: the lord leads one, and each hired mercenary another.
void updateTeams(Player& player) {
    War& war = War::of(player);
    for (int number = 0; number < int(warTeams); ++number) {
        TeamRecord fresh;
        fresh.TeamIndex = TeamId(number);
        const MercenaryRecord* hired = mercenary(player, number);
        if (hired) {
            fresh.TeamLevel = hired->level;
            fresh.TeamRes = hired->iconID;
            fresh.TeamName = hired->name;
            fresh.TeamID = table("mercenary").first("RobType", hired->id).id<int>();
        } else if (number == 0) {
            fresh.TeamLevel = player.main.level;
            fresh.TeamFace = player.main.nHeadID;
            fresh.TeamRes = player.main.nModeID;
            fresh.TeamName = player.main.name;
        }
        TeamRecord* team = war.teams.find(fresh.TeamIndex);
        if (team && (team->TeamID != fresh.TeamID || (number && team->TeamName != fresh.TeamName))) {
            dismiss(player, war, fresh.TeamIndex);
            team = nullptr;
        }
        if (number && !hired) continue;
        if (!team) {
            fresh.TeamBloodMax = fresh.TeamBloodCur = fullBlood();
            fresh.TeamCity = homeOf(player);
            war.teams.put(fresh);
            pushTeam(player, fresh);
        } else if (team->TeamLevel != fresh.TeamLevel || team->TeamFace != fresh.TeamFace ||
                   team->TeamRes != fresh.TeamRes || team->TeamName != fresh.TeamName) {
            team->TeamLevel = fresh.TeamLevel;
            team->TeamFace = fresh.TeamFace;
            team->TeamRes = fresh.TeamRes;
            team->TeamName = fresh.TeamName;
            pushTeam(player, *team);
        }
    }
}

TeamContracts contractsOf(Player& player) {
    TeamContracts contracts;
    for (int slot = 1; slot <= 3; ++slot)
        contracts.ended[slot - 1] = mercenary(player, slot) && !hasMercenary(player, slot);
    return contracts;
}

/// Sends a marching team on to its next city. Fractions of a second are carried over to the next road, so
/// that the client's figures are never far ahead.
void startNextLeg(March& march, CityId from) {
    march.millis += std::lround(1000 * war::roadTime(from, march.way.front()));
    march.arrives += march.millis / 1000;
    march.millis %= 1000;
}

/// A marching team that is sent elsewhere first walks on to a city next to `first`, the first city of its new
/// way. Returns the cities up to that one: usually only the team's next city, or more if the client's map is
/// ahead of the server. Empty if no city of the march is next to `first`, or if the new way starts from the
/// city that the team has just left, as it does when the client has just opened the map.
std::vector<CityId> wayToBranch(const March& march, CityId first) {
    auto branch = std::ranges::find_if(march.way, [&](CityId city) { return war::linked(city, first); });
    if (first == march.way.front() || branch == march.way.end()) return {};
    return {march.way.begin(), branch + 1};
}

Reply move(Player& player, TeamId number, PlayerState purpose, CountedList<CityId> way) {
    War& war = War::of(player);
    Reply no = reply(std::pair(number, 0));
    TeamRecord* team = war.teams.find(number);
    if (!team || way.empty() || !mayMarch(player, *team, purpose)) return no;

    // A team that has just left its target turns round at the next city, whatever way the client sends.
    if (way.back() == team->TeamCity) way.erase(way.begin(), way.end() - 1);
    auto march = std::ranges::find(war.marches, number, &March::team);
    auto before = march == war.marches.end() ? std::vector<CityId>() : wayToBranch(*march, way.front());
    CityId from = before.empty() ? team->TeamCity : before.back();
    // If the game was stopped for some seconds, its map is behind the server, and its way starts at a city
    // that the team has already passed. The server then searches for a way itself.
    if (!war::linked(from, way.front())) way = {frontOf(player).PathFinding(from, way.back(), purpose).way};
    if (way.empty()) return no;
    for (std::size_t i = 0; i < way.size(); from = way[i++]) {
        if (!war::linked(from, way[i]) || frontOf(player).fogOver(way[i])) return no;
        if (!war::isHighOrder(purpose) && !frontOf(player).owns(way[i])) way.resize(i + 1);
    }
    std::erase(war.order.waiting, number);
    team->TeamTarCity = way.back();
    if (!before.empty()) {
        way.insert(way.begin(), before.begin(), before.end());
        march->purpose = purpose;
        march->way = way;
    } else {
        if (march != war.marches.end()) war.marches.erase(march);
        startNextLeg(war.marches.emplace_back(March{number, purpose, way, player.clock.now() + departure}),
                     team->TeamCity);
    }
    team->TeamState = E_PlayerState_Move;
    player.push(MS_C_BS_CORPS_STATE_RETURN, std::pair(number, team->TeamState));
    return reply(std::pair(number, 1));
}

/// Counts the march of a team that has just stopped for the lord's missions.
void countMarch(Player& player, const TeamRecord& team, PlayerState purpose) {
    COUNTRY_TYPE owner = War::of(player).cities.GetCityCountry(team.TeamCity);
    bool fights = team.TeamState == E_PlayerState_Fight, own = owner == countryOf(player);
    countDeed(player, Deed::March, owner);
    if (fights || isMissionCity(player, team.TeamCity)) countDeed(player, Deed::Arrival, owner);
    if (fights && own) countDeed(player, Deed::Support, owner);
    if (purpose == E_PlayerState_Dart && !own) countDeed(player, Deed::Charge, owner);
}

void march(Player& player, War& war) {
    for (std::size_t i = 0; i < war.marches.size();) {
        March& march = war.marches[i];
        TeamRecord* team = war.teams.find(march.team);
        bool over = !team || march.way.empty();
        auto arrived = [&] {
            auto leg = Count(std::ceil(war::roadTime(team->TeamCity, march.way.front())));
            return !player.secondsUntil(march.arrives, departure + leg);
        };
        while (!over && arrived()) {
            team->TeamCity = march.way.front();
            march.way.erase(march.way.begin());
            // Enemy capitals cannot be attacked. A team whose high order has ended may be about to pass one.
            bool barred = !war::isHighOrder(march.purpose) && !war::isCapital(team->TeamCity) &&
                          war.cities.GetCityCountry(team->TeamCity) != countryOf(player);
            over = march.way.empty() || barred;
            if (!over) startNextLeg(march, team->TeamCity);
        }
        if (!over) {
            ++i;
            continue;
        }
        PlayerState purpose = march.purpose;
        war.marches.erase(war.marches.begin() + i);
        if (!team) continue;
        stopTeam(player, *team, team->TeamCity);
        countMarch(player, *team, purpose);
    }
}

Reply heal(Player& player, TeamId number, ItemId item, Count count) {
    TeamRecord* team = War::of(player).teams.find(number);
    if (!team) return reply(Healing::NoTeam);
    if (!war::takesMedicine(team->TeamState)) return reply(Healing::Busy);
    if (item != war::GetRecoveryBloodCons() || count < 1 || count > 999 || !player.addItem(item, -count))
        return reply(Healing::TooFewItems);
    Count gained = count * war::GetReconveryBloodNum();
    team->TeamBloodCur = std::min(team->TeamBloodMax, team->TeamBloodCur + gained);
    player.push(MS_C_BS_CORPS_PARAM_UPDATE, number, 0, team->TeamBloodCur);
    return reply(Healing::Done);
}

void release(Player& player, TeamRecord& team) {
    team.CellTime = -1;
    team.TeamBloodWCity = nowhere; // older builds left captured teams in their high order
    stopTeam(player, team, homeOf(player));
}

Reply highOrder(Player& player, Body& body) {
    constexpr int answer = 1;
    War& war = War::of(player);
    if (body.next<int>() == 0) {
        if (!war.order.city) return reply(answer, 0);
        endHighOrder(player);
        return reply(answer, 1);
    }
    auto city = body.next<CityId>();
    auto teams = body.next<CountedList<TeamId>>();
    std::erase_if(teams, [&](TeamId number) {
        const TeamRecord* team = war.teams.find(number);
        return !team || !mayMarch(player, *team, E_PlayerState_BloodWar);
    });
    // The battle may have ended while the request was on its way.
    bool possible = war.cities.find(city) && frontOf(player).contested(city);
    if (body.malformed || war.order.city || !possible || teams.empty()) return reply(answer, 0);
    Gains costs;
    for (auto [kind, item, count] : war::orderPrice(war.teams, teams))
        if (item)
            costs.items.push_back({item, count});
        else
            costs.coins.push_back({paidFrom(kind), count});
    if (pay(player, costs)) return reply(answer, 0);
    war.order = {city, player.clock.now() + war::orderSeconds, teams};
    for (TeamId number : teams) {
        TeamRecord& team = *war.teams.find(number);
        team.TeamBloodWCity = city;
        player.push(MS_C_BS_CORPS_BLOOD_RETURN, std::pair(number, city));
        if (team.TeamCity != city || team.TeamState == E_PlayerState_Move) continue;
        std::erase(war.order.waiting, number);
        stopTeam(player, team, city);
    }
    return reply(answer, 1);
}

// --- the fog

/// The design table names only the picture of a region's reward. The lord gets the coin or item that has this
/// picture.
void giveFogReward(Player& player, TableRow region) {
    constexpr Count silver = 10000, otherCoins = 100, items = 3;
    auto picture = region.id<ImageId>("ResIcon");
    if (auto coin = table("coin").first("ResID", picture).id<CoinId>())
        give(player, coin, coin == coins::silver ? silver : otherCoins);
    else if (auto item = table("item").first("res_id", picture).id<ItemId>())
        give(player, item, items);
}

Reply lookIntoFog(Player& player, FogId region) {
    if (!exists(region)) return refuse();
    War& war = War::of(player);
    FogSlot& slot = war.fog[region.value];
    TableRow row = table("misty").getDataById(std::max(1, slot.MistyIndex));
    TableRow army = table("countryarmy").getDataById(row.number("ArmyID"));
    bool fought =
        std::ranges::any_of(war.teams, [&](const auto& team) { return team.TeamMistyIndex == region; });
    auto state = slot.MistyIndex < 0 ? MistyCityState::Unlock
                 : !slot.MonsterNums ? MistyCityState::WaitUnlock
                 : fought            ? MistyCityState::Fight
                                     : MistyCityState::Lock;
    if (state == MistyCityState::WaitUnlock) {
        slot.MistyIndex = -1; // not pushed: the client lifts the fog when it gets this reply
        giveFogReward(player, row);
    }
    constexpr Count life = 100; // a wounded defender recovers when the attack on him has failed
    return reply(0, state, nextDefender(war, region), army.number("ArmyLv"),
                 std::string(army.text("ArmyName")), life, life);
}

Reply enterFog(Player& player, FogId region, CountedList<TeamId> numbers) {
    War& war = War::of(player);
    if (!exists(region) || !war.fog[region.value].MonsterNums) return reply(MistyWarResult::Over);
    int gone = 0;
    for (TeamId number : numbers) {
        TeamRecord* team = war.teams.find(number);
        if (!team || !mayMarch(player, *team, E_PlayerState_Move)) continue;
        if (std::erase_if(war.marches, [&](const March& march) { return march.team == number; }))
            player.push(MS_C_BS_COPRS_STOP, std::pair(number, team->TeamCity));
        team->TeamTarCity = nowhere;
        team->TeamState = E_PlayerState_Misty;
        team->TeamMistyIndex = region;
        pushTeam(player, *team);
        ++gone;
    }
    return reply(gone ? MistyWarResult::Success : MistyWarResult::Mismatch);
}

// --- entering the war, and what happens every second

/// If the lord has changed kingdoms, his teams start again at the new capital.
void moveToNewKingdom(Player& player, War& war) {
    COUNTRY_TYPE before = std::exchange(war.country, countryOf(player));
    if (!before || before == war.country) return;
    war.marches.clear();
    war.battles.clear();
    war.watched.reset();
    war.order = {};
    for (TeamRecord& team : war.teams) {
        team.TeamCity = homeOf(player);
        team.TeamTarCity = team.TeamBloodWCity = nowhere;
        team.TeamMistyIndex = FogId(-1);
        if (team.CellTime < 0) team.TeamState = E_PlayerState_Free;
    }
}

void beginDay(Player& player, War& war) {
    if (!dayChanged(player, war.day)) return;
    lightDailyFires(player);
    growOtherCountries(player);
}

/// Pushes the war's initial data, in the order in which the client needs it to build the map.
void pushWar(Player& player) {
    War& war = War::of(player);
    moveToNewKingdom(player, war);
    // A lord who has changed kingdoms may now own cities that he would have had to take.
    for (const war::CityRoadNode& city : war::cities())
        if (frontOf(player).owns(city.CurNode)) unlock(player, city.CurNode);
    beginDay(player, war);
    updateTeams(player);
    Count order = war.order.city ? player.secondsUntil(war.order.ends, war::orderSeconds) : -1;
    player.push(MS_C_BS_PLAYER_DATA_RETURN, WarPlayerRecord{countryOf(player), order});
    player.push(MS_C_BS_ALL_CITY_STATE, war.cities.pack());
    player.push(MS_C_ALL_FOG_DATA, war.fog);
    std::vector<TeamRecord> teams;
    for (const TeamRecord& team : war.teams) teams.push_back(asSent(player, team));
    player.push(MS_C_BS_TEAM_MESS, teams);

    player.push(MS_C_BS_EXPEDITION_DATA, war.armies);
    player.push(MS_C_BS_WAR_COUNTRY_STATE, patternOf(player));
    for (Count team = 0; team < Count(warTeams); ++team)
        for (Count beast = 1; beast <= SpiritBeast_Corps; ++beast) // zeros too: blessings may have run out
            player.push(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO,
                        std::array{team, beast, war.blessings[team][beast - 1]});
    war.contractsSent = contractsOf(player);
    auto [first, second, third] = war.contractsSent.ended;
    player.push(MS_C_MERCENARY_STATE, first, second, third);
    player.push(MS_C_BS_SEND_REWARD, war.rewards);
    war.sentToClient = true;
}

void passWarSecond(Player& player) {
    if (player.stored<War>().cities.empty()) return; // the war is not set up yet
    War& war = War::of(player);
    Count now = player.clock.now();
    beginDay(player, war);
    if (war.sentToClient && isOutdated(war.teams[0], player.main)) updateTeams(player);
    march(player, war);
    // Idle teams recover, even while the lord is offline.
    Count recoveries = now / healsEvery - std::exchange(war.rested, now) / healsEvery;
    for (TeamRecord& team : war.teams) {
        if (team.CellTime >= 0 && !player.secondsUntil(team.CellTime, captivity)) release(player, team);
        if (team.TeamState != E_PlayerState_Free || team.TeamBloodCur >= team.TeamBloodMax || recoveries < 1)
            continue;
        team.TeamBloodCur =
            std::min(team.TeamBloodMax, team.TeamBloodCur + recoveries * globalParameter("CorpsHP", 2));
        player.push(MS_C_BS_CORPS_PARAM_UPDATE, team.TeamIndex, 0, team.TeamBloodCur);
    }
    if (auto contracts = contractsOf(player); contracts.ended != war.contractsSent.ended) {
        war.contractsSent = contracts;
        auto [first, second, third] = contracts.ended;
        player.push(MS_C_MERCENARY_STATE, first, second, third);
    }
    if (war.order.city && !player.secondsUntil(war.order.ends, war::orderSeconds)) endHighOrder(player);
    moveFiresAndArmies(player);
    fightRounds(player);
    endLostOrder(player);
}

} // namespace

void pushTeam(Player& player, const TeamRecord& team) {
    player.push(MS_C_BS_UPDATE_CORPS_DATA, std::vector{asSent(player, team)});
    player.push(MS_C_BS_CORPS_STATE_RETURN, std::pair(team.TeamIndex, team.TeamState));
}

bool mayMarch(Player& player, const TeamRecord& team, PlayerState purpose) {
    if (contractsOf(player).GetTeamLife(team.TeamIndex)) return false;
    bool inBloodWar = team.TeamBloodWCity && !frontOf(player).owns(team.TeamBloodWCity);
    if (inBloodWar && !war::isHighOrder(purpose)) return false;
    // A team that fights can only retreat, charge on or follow a high order.
    bool fighting = team.TeamState == E_PlayerState_Fight && purpose != E_PlayerState_Move;
    return team.TeamState == E_PlayerState_Free || team.TeamState == E_PlayerState_Move || fighting;
}

void addBlessing(Player& player, TeamId team, SpiritBeastIndex beast, Count more) {
    Count& value = War::of(player).blessings[team.value][beast - 1];
    value += more;
    player.push(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO, std::array<Count, 3>{team.value, beast, value});
}

void stopTeam(Player& player, TeamRecord& team, CityId city) {
    // Enemy capitals cannot be attacked. The team may have been passing one when it was called into the fog.
    if (frontOf(player).JudgeIsEnemyMainCity(city)) city = homeOf(player);
    bool contested = frontOf(player).contested(city);
    team.TeamCity = city;
    team.TeamTarCity = nowhere;
    team.TeamState = contested ? E_PlayerState_Fight : E_PlayerState_Free;
    player.push(MS_C_BS_COPRS_STOP, std::pair(team.TeamIndex, city));
    pushTeam(player, team);
    if (contested) findOrStartBattle(player, WatchMode::City, city.value);
}

void addBattleResult(HighOrder& order, const WarResult& battle) {
    auto sum = [](auto& all, const auto& more) {
        for (const auto& one : more) {
            auto same = std::ranges::find_if(all, [&](const auto& kept) { return kept.id == one.id; });
            if (same == all.end())
                all.push_back(one);
            else
                same->count += one.count;
        }
    };
    order.result.MaxLS = std::max(order.result.MaxLS, battle.MaxLS);
    order.result.Hurt += battle.Hurt;
    order.result.Lost += battle.Lost;
    sum(order.result.BaseReward, battle.BaseReward);
    sum(order.result.ItemReWard, battle.ItemReWard);
}

void endHighOrder(Player& player) {
    constexpr int notice = 2;
    War& war = War::of(player);
    for (const Battle& running : war.battles)
        if (running.mode == WatchMode::City && running.target == war.order.city.value)
            addBattleResult(war.order, running.result);
    WarResult result = std::exchange(war.order, {}).result;
    player.pushBody(
        MS_C_BS_PLAYER_BLOOD_RETURN,
        reply(notice, 0, result.MaxLS, result.Hurt, result.Lost, result.BaseReward, result.ItemReWard).body);
    for (TeamRecord& team : war.teams)
        if (std::exchange(team.TeamBloodWCity, nowhere) != nowhere) pushTeam(player, team);
}

static const Feature warAnswers([](Answers& answers) {
    answers.on(Packet_CountryWarLoadFinish, [](Player& player, Body& body) -> Reply {
        constexpr int loaded = 2;
        if (body.next<int>() == loaded) {
            pushWar(player);
            return {};
        }
        bool open = openFor(eVipFunction_26, player.main);
        return reply(open && war::isKingdom(countryOf(player)) ? WarEntry::Open : WarEntry::Locked);
    });
    answers.after(Packet_GetBaseData, [](Player& player) { player.stored<War>().sentToClient = false; });

    answers.on(Packet_CountryWarMove, move);
    answers.on(Packet_CountryWarEatBlood, heal);
    answers.on(Packet_CountryWarUnlockCell, [](Player& player, TeamId number) {
        TeamRecord* team = War::of(player).teams.find(number);
        if (!team || team->CellTime < 0 || !player.pay(coins::gold, war::GetUnlockPrisonConsume()))
            return reply(number, 0);
        release(player, *team);
        return reply(number, 1);
    });
    answers.on(Packet_CountryWarStopHighOrder, highOrder);
    answers.on(Packet_CountryMistyCityInfo, lookIntoFog);
    answers.on(Packet_CountryWarBeginMistyWar, enterFog);

    // New mercenaries and blessings appear on the map at once.
    auto teamsChange = [](Player& player, auto&&...) {
        if (player.stored<War>().sentToClient) updateTeams(player);
    };
    answers.after(Packet_HireMercenary, teamsChange);
    answers.after(Packet_MercenaryFire, teamsChange);
    answers.after(Packet_MercenaryFire, [](Player& player, int slot) {
        // His successor has not been blessed.
        for (int beast = SpiritBeast_QingLong; beast <= SpiritBeast_Corps; ++beast)
            if (Count left = War::of(player).blessings[std::size_t(slot)][std::size_t(beast - 1)])
                addBlessing(player, TeamId(slot), SpiritBeastIndex(beast), -left);
    });
    answers.after(Packet_AniBless, [](Player& player, SpiritBeastIndex chosen, int team) {
        int level = Legion::of(player).level(E_SCIENCE_TYPE_CORPS_ANIMAL);
        for (auto beast : {SpiritBeast_QingLong, SpiritBeast_BaiHu, SpiritBeast_ZhuQue, SpiritBeast_XuanWu}) {
            // The legion's own beast gives the blessings of all others.
            if (chosen != beast && chosen != SpiritBeast_Corps) continue;
            TableRow row = legion::GetSpiritInfoByLevel(beast, level);
            addBlessing(player, TeamId(team - 1), beast, row.number("IncrementPara1"));
        }
    });
    answers.eachSecond(passWarSecond);
});
