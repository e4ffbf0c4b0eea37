// The map of the country war: what stands on it at first, the lord's teams on their ways, and what he sees.
#include "server/answers/war.h"

#include <map>

#include "game/Network/packet/login.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/war.h"
#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/others.h"
#include "server/world/progress.h"
#include "server/world/roads.h"

namespace {

constexpr Count orderTime = 1800, armyRests = 30;
const CityId nowhere(-1);

Count fullBlood() { return setting("CorpsHP", 1); }
bool isHighOrder(PlayerState purpose) {
    return purpose == E_PlayerState_BloodWar || purpose == E_PlayerState_Defense;
}

CityId capital(COUNTRY_TYPE country) {
    static constexpr const char* rows[] = {"WeiCapital", "ShuCapital", "WuCapital"};
    return CityId(setting(rows[std::clamp<int>(country, 1, 3) - 1], 1));
}

bool liesInFog(const War& war, CityId city) {
    const DataTable& regions = table("misty");
    for (const FogSlot& slot : war.fog) {
        if (slot.MistyIndex < 0) continue;
        if (regions.getDataById(slot.MistyIndex).number("CityID") == city.value) return true;
        for (int i = 1; i <= 10; ++i)
            if (regions.getDataById(slot.MistyIndex).number({"MistyCityID#", i}) == city.value) return true;
    }
    return false;
}

// --- how the war stands when the lord first sees it

/// Every day some towns at the borders of the kingdoms are fought for.
void kindle(War& war) {
    int fires = 0, passed = 0;
    for (std::int64_t id = 1; id <= 256 && fires < 9; ++id) {
        WarCity* city = war.cities.find(CityId(id));
        if (!city || !isKingdom(city->Country) || CityId(id) == capital(city->Country)) continue;
        bool border = std::ranges::any_of(neighbours(CityId(id)), [&](CityId other) {
            COUNTRY_TYPE owner = war.cities.GetCityCountry(other);
            return isKingdom(owner) && owner != city->Country;
        });
        if (!border || liesInFog(war, CityId(id)) || passed++ % 3) continue;
        city->State = COUNTRYWAR_CITY_BURN;
        ++fires;
    }
}

/// A free town can only be taken after those around it that belong to others.
void lockOne(War& war, COUNTRY_TYPE own) {
    for (std::int64_t id = 1; id <= 256; ++id) {
        WarCity* centre = war.cities.find(CityId(id));
        if (!centre || isKingdom(centre->Country) || liesInFog(war, CityId(id))) continue;
        for (CityId around : neighbours(CityId(id))) {
            WarCity& city = *war.cities.find(around);
            city.LockState = city.Country != own && !liesInFog(war, around);
            centre->CenterCity |= city.LockState;
        }
        if (centre->CenterCity) return;
    }
}

void begin(Player& player, War& war) {
    const DataTable& cities = table("countrycity");
    war.cities.resize(cities.rows().size());
    for (auto row : cities.rows())
        if (WarCity* city = war.cities.find(row.id<CityId>("CityID")))
            city->Country = COUNTRY_TYPE(row.number("InitialCoun"));
    // The last three regions are taken up by one garrison after the other.
    for (int i = 0; i < int(fogRegions); ++i) {
        int row = i < 39 ? i + 1 : 40 + 10 * (i - 39);
        war.fog[i] = {row, table("misty").getDataById(row).number("ArmyNum"), 100};
    }
    lockOne(war, countryOf(player));
    for (int i = 0; i < 3; ++i) {
        auto country = COUNTRY_TYPE(i + 1);
        war.countries[i] = {country, 2 + i % 2, 2100 - 300 * i};
        auto rows = table("expendition").getArrDataByField("CountryID", country);
        CityId start = neighbours(capital(country)).at(0);
        if (!rows.empty()) war.armies.push_back({player.newGrid(), int(rows[0].id()), start});
    }
    war.rewards = {{0, 20000, "国战俸禄"}, {6, 5, "军中补给"}, {7, 3, "军中补给"}};
}

// --- the lord's teams

/// The state of a team as the client is to see it.
TeamRecord shown(const Player& player, TeamRecord team) {
    if (team.CellTime >= 0) team.CellTime = std::max<Count>(0, team.CellTime - player.clock.now());
    return team;
}

void dismiss(Player& player, War& war, TeamId team) {
    std::erase_if(war.marches, [&](const March& march) { return march.team == team; });
    if (std::erase_if(war.teams, [&](const TeamRecord& one) { return one.TeamIndex == team; }))
        player.push(MS_C_BS_CREATE_MERCENARY_DATA, team);
}

/// The lord leads one team, and every mercenary whom he has hired another.
void gather(Player& player) {
    War& war = War::of(player);
    for (int number = 0; number < int(warTeams); ++number) {
        TeamRecord fresh;
        fresh.TeamIndex = TeamId(number);
        const MercenaryRecord* hired = mercenary(player, number);
        if (hired) {
            auto rows = table("mercenary").getArrDataByField("RobType", hired->id);
            fresh.TeamLevel = hired->level;
            fresh.TeamRes = hired->iconID;
            fresh.TeamName = hired->name;
            fresh.TeamID = rows.empty() ? 0 : int(rows[0].id());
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
            fresh.TeamCity = capital(countryOf(player));
            war.teams.put(fresh);
            showTeam(player, fresh);
        } else if (team->TeamLevel != fresh.TeamLevel || team->TeamFace != fresh.TeamFace ||
                   team->TeamRes != fresh.TeamRes || team->TeamName != fresh.TeamName) {
            team->TeamLevel = fresh.TeamLevel;
            team->TeamFace = fresh.TeamFace;
            team->TeamRes = fresh.TeamRes;
            team->TeamName = fresh.TeamName;
            showTeam(player, *team);
        }
    }
}

TeamContracts contractsOf(Player& player) {
    TeamContracts contracts;
    for (int slot = 1; slot <= 3; ++slot)
        contracts.ended[slot - 1] = mercenary(player, slot) && !hasMercenary(player, slot);
    return contracts;
}

bool mayMarch(Player& player, const TeamRecord& team, PlayerState purpose) {
    if (contractsOf(player).GetTeamLife(team.TeamIndex)) return false;
    // From a battle a team retreats, charges on, or follows a high order.
    bool fighting = team.TeamState == E_PlayerState_Fight && purpose != E_PlayerState_Move;
    return team.TeamState == E_PlayerState_Free || team.TeamState == E_PlayerState_Move ||
           team.TeamState == E_PlayerState_Defense || fighting;
}

Reply move(Player& player, TeamId number, PlayerState purpose, CountedList<CityId> way) {
    War& war = War::of(player);
    Reply no = reply(std::pair(number, 0));
    TeamRecord* team = war.teams.find(number);
    if (!team || way.empty() || !mayMarch(player, *team, purpose)) return no;

    auto march = std::ranges::find(war.marches, number, &March::team);
    // Who walks already goes on from the next city. One whose map was just opened begins where he was last.
    CityId next = march == war.marches.end() ? nowhere : march->way.front();
    bool goesOn = walkingTime(next, way.front()) > 0;
    CityId from = goesOn ? next : team->TeamCity;
    for (std::size_t i = 0; i < way.size(); from = way[i++]) {
        if (!walkingTime(from, way[i]) || liesInFog(war, way[i])) return no;
        if (!isHighOrder(purpose) && war.cities.GetCityCountry(way[i]) != countryOf(player))
            way.resize(i + 1);
    }
    team->TeamTarCity = way.back();
    if (goesOn) {
        way.insert(way.begin(), next);
        march->purpose = purpose;
        march->way = way;
    } else {
        if (march != war.marches.end()) war.marches.erase(march);
        war.marches.push_back(
            {number, purpose, way, player.clock.now() + walkingTime(team->TeamCity, way.front())});
    }
    team->TeamState = E_PlayerState_Move;
    player.push(MS_C_BS_CORPS_STATE_RETURN, std::pair(number, team->TeamState));
    return reply(std::pair(number, 1));
}

void march(Player& player, War& war) {
    for (std::size_t i = 0; i < war.marches.size();) {
        March& march = war.marches[i];
        TeamRecord* team = war.teams.find(march.team);
        bool over = !team;
        while (!over && player.clock.now() >= march.arrives) {
            team->TeamCity = march.way.front();
            march.way.erase(march.way.begin());
            bool barred =
                !isHighOrder(march.purpose) && war.cities.GetCityCountry(team->TeamCity) != countryOf(player);
            over = march.way.empty() || barred;
            if (!over) march.arrives += walkingTime(team->TeamCity, march.way.front());
        }
        if (!over) {
            ++i;
            continue;
        }
        war.marches.erase(war.marches.begin() + i);
        if (team) halt(player, *team, team->TeamCity);
    }
}

Reply heal(Player& player, TeamId number, ItemId item, Count count) {
    TeamRecord* team = War::of(player).teams.find(number);
    if (!team) return reply(Healing::NoTeam);
    if (team->TeamState != E_PlayerState_Free && team->TeamState != E_PlayerState_Move)
        return reply(Healing::Busy);
    if (item.value != setting("CorpsHP", 5) || count < 1 || count > 999 || !player.addItem(item, -count))
        return reply(Healing::TooFewItems);
    Count gained = count * table("item").getDataById(item).number("event_para_A");
    team->TeamBloodCur = std::min(team->TeamBloodMax, team->TeamBloodCur + gained);
    player.push(MS_C_BS_CORPS_PARAM_UPDATE, number, 0, team->TeamBloodCur);
    return reply(Healing::Done);
}

void release(Player& player, TeamRecord& team) {
    team.CellTime = -1;
    halt(player, team, capital(countryOf(player)));
}

void standDown(Player& player, War& war) {
    war.order = {};
    for (TeamRecord& team : war.teams) {
        team.TeamBloodWCity = nowhere;
        if (team.TeamState == E_PlayerState_Defense) halt(player, team, team.TeamCity);
    }
}

Reply highOrder(Player& player, Body& body) {
    constexpr int answer = 1;
    War& war = War::of(player);
    if (body.next<int>() == 0) {
        if (!war.order.city) return reply(answer, 0);
        standDown(player, war);
        return reply(answer, 1);
    }
    auto city = body.next<CityId>();
    auto teams = body.next<CountedList<TeamId>>();
    if (body.spoiled || war.order.city || !war.cities.find(city) || teams.empty()) return reply(answer, 0);
    std::map<CoinId, Count> coins;
    std::map<ItemId, Count> items;
    for (TeamId number : teams) {
        const TeamRecord* team = war.teams.find(number);
        if (!team || !mayMarch(player, *team, E_PlayerState_BloodWar)) return reply(answer, 0);
        if (!team->TeamID) continue;
        Gains cost = price(table("mercenary").getDataById(team->TeamID).id<ConsumeId>("BloodCostID"));
        for (const CoinAmount& coin : cost.coins) coins[coin.id] += coin.count;
        for (const ItemAmount& item : cost.items) items[item.id] += item.count;
    }
    Gains costs;
    for (auto [id, count] : coins) costs.coins.push_back({id, count});
    for (auto [id, count] : items) costs.items.push_back({id, count});
    if (pay(player, costs)) return reply(answer, 0);
    war.order = {city, player.clock.now() + orderTime};
    for (TeamId number : teams) {
        TeamRecord& team = *war.teams.find(number);
        team.TeamBloodWCity = city;
        player.push(MS_C_BS_CORPS_BLOOD_RETURN, std::pair(number, city));
        if (team.TeamCity == city && team.TeamState != E_PlayerState_Move) halt(player, team, city);
    }
    return reply(answer, 1);
}

// --- the fog, and armies from abroad

Reply lookIntoFog(Player& player, FogId region) {
    if (!exists(region)) return refuse(0);
    War& war = War::of(player);
    FogSlot& slot = war.fog[region.value];
    auto army = table("misty").getDataById(std::max(1, slot.MistyIndex)).number("ArmyID");
    bool fought =
        std::ranges::any_of(war.teams, [&](const auto& team) { return team.TeamMistyIndex == region; });
    auto state = slot.MistyIndex < 0 ? MistyCityState::Unlock
                 : !slot.MonsterNums ? MistyCityState::WaitUnlock
                 : fought            ? MistyCityState::Fight
                                     : MistyCityState::Lock;
    if (state == MistyCityState::WaitUnlock) slot.MistyIndex = -1; // the client lifts the fog as well
    const DataTable& armies = table("countryarmy");
    return reply(0, state, otherLord(Count(army)).generals.at(0), armies.getDataById(army).number("ArmyLv"),
                 std::string(armies.getDataById(army).text("ArmyName")), 100, slot.MonsterBlood);
}

Reply enterFog(Player& player, FogId region, CountedList<TeamId> numbers) {
    War& war = War::of(player);
    if (!exists(region) || !war.fog[region.value].MonsterNums) return reply(MistyWarResult::Over);
    int gone = 0;
    for (TeamId number : numbers) {
        TeamRecord* team = war.teams.find(number);
        if (!team || !mayMarch(player, *team, E_PlayerState_Move)) continue;
        std::erase_if(war.marches, [&](const March& march) { return march.team == number; });
        team->TeamTarCity = nowhere;
        team->TeamState = E_PlayerState_Misty;
        team->TeamMistyIndex = region;
        showTeam(player, *team);
        ++gone;
    }
    return reply(gone ? MistyWarResult::Success : MistyWarResult::Mismatch);
}

/// One of them moves on every half minute. Now and then one goes home, and another comes.
void moveArmies(Player& player, War& war) {
    Count step = player.clock.now() / armyRests;
    if (player.clock.now() % armyRests || war.armies.empty()) return;
    ExpeditionEvent& army = war.armies[step % war.armies.size()];
    if (step % 20 == 0) {
        player.push(MS_C_BS_EXPEDITION_DELETE, army.Grid);
        army = {player.newGrid(), army.Index, neighbours(capital(COUNTRY_TYPE(step / 20 % 3 + 1))).at(0)};
        if (war.told) player.push(MS_C_BS_EXPEDITION_DATA, std::vector{army});
        return;
    }
    auto roads = neighbours(army.CityID);
    army.CityID = roads.at(player.dice.roll(0, std::ssize(roads) - 1));
    player.push(MS_C_BS_EXPEDITION_MOVE, army.Grid, army.CityID);
}

/// Everything that the map is built from, in the order in which it is built.
void tellAll(Player& player) {
    War& war = War::of(player);
    if (std::exchange(war.day, today(player)) != today(player)) kindle(war);
    gather(player);
    Count order = war.order.city ? war.order.ends - player.clock.now() : -1;
    player.push(MS_C_BS_PLAYER_DATA_RETURN, WarPlayerRecord{countryOf(player), order});
    player.push(MS_C_BS_ALL_CITY_STATE, war.cities.pack());
    player.push(MS_C_ALL_FOG_DATA, war.fog);
    std::vector<TeamRecord> teams;
    for (const TeamRecord& team : war.teams) teams.push_back(shown(player, team));
    player.push(MS_C_BS_TEAM_MESS, teams);

    player.push(MS_C_BS_EXPEDITION_DATA, war.armies);
    player.push(MS_C_BS_WAR_COUNTRY_STATE, patternOf(player));
    for (Count team = 0; team < Count(warTeams); ++team)
        for (Count beast = 1; beast <= SpiritBeast_Corps; ++beast)
            if (Count count = war.blessings[team][beast - 1])
                player.push(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO, std::array{team, beast, count});
    war.contractsTold = contractsOf(player);
    auto [first, second, third] = war.contractsTold.ended;
    player.push(MS_C_MERCENARY_STATE, first, second, third);
    player.push(MS_C_BS_SEND_REWARD, war.rewards);
    war.told = true;
}

void passSecond(Player& player) {
    if (player.kept<War>().cities.empty()) return; // he has never been there
    War& war = War::of(player);
    Count now = player.clock.now();
    march(player, war);
    for (TeamRecord& team : war.teams) {
        if (team.CellTime >= 0 && now >= team.CellTime) release(player, team);
        // Who rests gets well again, slowly.
        if (team.TeamState != E_PlayerState_Free || team.TeamBloodCur >= team.TeamBloodMax ||
            now % setting("CorpsHP", 4))
            continue;
        team.TeamBloodCur = std::min(team.TeamBloodMax, team.TeamBloodCur + setting("CorpsHP", 2));
        player.push(MS_C_BS_CORPS_PARAM_UPDATE, team.TeamIndex, 0, team.TeamBloodCur);
    }
    if (auto contracts = contractsOf(player); contracts.ended != war.contractsTold.ended) {
        war.contractsTold = contracts;
        auto [first, second, third] = contracts.ended;
        player.push(MS_C_MERCENARY_STATE, first, second, third);
    }
    if (war.order.city && now >= war.order.ends) endHighOrder(player, {});
    moveArmies(player, war);
    fightRounds(player);
}

} // namespace

War& War::of(Player& player) {
    War& war = player.kept<War>();
    if (war.cities.empty()) begin(player, war);
    return war;
}

void changeCity(Player& player, CityId id, COUNTRY_TYPE owner, COUNTRYWAR_CITY_STATE state) {
    War& war = War::of(player);
    WarCity* city = war.cities.find(id);
    if (!city) return;
    auto tell = [&](CityId id, const WarCity& city) {
        player.push(MS_C_BS_CITY_STATE,
                    std::array<Count, 4>{id.value, city.State, city.flags(), city.Country});
    };
    bool taken = std::exchange(city->Country, owner) != owner;
    city->State = state;
    if (taken) city->LockState = false;
    tell(id, *city);
    if (!taken) return;
    // The centre of a lock is free when all around it have fallen.
    for (CityId centre : neighbours(id)) {
        auto around = neighbours(centre);
        auto locked = [&](CityId one) { return war.cities.GetCityLockByState2(one); };
        if (!war.cities.GetCityCenterByState2(centre) || std::ranges::any_of(around, locked)) continue;
        war.cities.find(centre)->CenterCity = false;
        tell(centre, *war.cities.find(centre));
    }
    player.push(MS_C_BS_WAR_COUNTRY_STATE, patternOf(player));
}

void showTeam(Player& player, const TeamRecord& team) {
    player.push(MS_C_BS_UPDATE_CORPS_DATA, std::vector{shown(player, team)});
    player.push(MS_C_BS_CORPS_STATE_RETURN, std::pair(team.TeamIndex, team.TeamState));
}

void halt(Player& player, TeamRecord& team, CityId city) {
    const War& war = War::of(player);
    bool contested = war.cities.GetCityCountry(city) != countryOf(player) ||
                     war.cities.GetCityState(city) == COUNTRYWAR_CITY_BURN;
    team.TeamCity = city;
    team.TeamTarCity = nowhere;
    team.TeamState = contested                     ? E_PlayerState_Fight
                     : team.TeamBloodWCity == city ? E_PlayerState_Defense
                                                   : E_PlayerState_Free;
    player.push(MS_C_BS_COPRS_STOP, std::pair(team.TeamIndex, city));
    showTeam(player, team);
    if (contested) battleAt(player, WatchMode::City, city.value);
}

void endHighOrder(Player& player, const WarResult& result) {
    standDown(player, War::of(player));
    player.pushBody(
        MS_C_BS_PLAYER_BLOOD_RETURN,
        reply(2, 0, result.MaxLS, result.Hurt, result.Lost, result.BaseReward, result.ItemReWard).body);
}

void answerWar(Answers& answers) {
    answers.on(Packet_CountryWarLoadFinish, [](Player& player, Body& body) -> Reply {
        constexpr int loaded = 2, function = 26;
        if (body.next<int>() == loaded) {
            tellAll(player);
            return {};
        }
        bool open = player.main.VIP_Limite >> (function - 1) & 1;
        return reply(open && isKingdom(countryOf(player)) ? WarEntry::Open : WarEntry::Locked);
    });
    answers.after(Packet_GetBaseData, [](Player& player) { player.kept<War>().told = false; });

    answers.on(Packet_CountryWarMove, move);
    answers.on(Packet_CountryWarEatBlood, heal);
    answers.on(Packet_CountryWarUnlockCell, [](Player& player, TeamId number) {
        TeamRecord* team = War::of(player).teams.find(number);
        if (!team || team->CellTime < 0 || !player.pay(CoinId(2), setting("Prison", 6)))
            return reply(number, 0);
        release(player, *team);
        return reply(number, 1);
    });
    answers.on(Packet_CountryWarStopHighOrder, highOrder);
    answers.on(Packet_CountryMistyCityInfo, lookIntoFog);
    answers.on(Packet_CountryWarBeginMistyWar, enterFog);

    // What the legion does for the war is seen on the map at once.
    auto teamsChange = [](Player& player, auto&&...) {
        if (player.kept<War>().told) gather(player);
    };
    answers.after(Packet_HireMercenary, teamsChange);
    answers.after(Packet_MercenaryFire, teamsChange);
    answers.after(Packet_AniBless, [](Player& player, SpiritBeastIndex beast, int team) {
        Count& count = War::of(player).blessings[team - 1][beast - 1];
        player.push(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO, std::array<Count, 3>{team - 1, beast, ++count});
    });
    answers.eachSecond(passSecond);
}
