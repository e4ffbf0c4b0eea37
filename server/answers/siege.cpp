// Battles of the country war, round by round: the lord's teams against simulated fighters, and what the
// client sees of the battle that it watches.
#include "game/Network/packet/siege.h"

#include "game/Main/CountryReward/CountryRewardData.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/fights.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/missionsets.h"
#include "server/world/others.h"
#include "server/world/war.h"

namespace {

constexpr Count roundTime = 12, shownTime = 8, countryExpOfCity = 50;
constexpr auto teamsShown = std::size_t(war::teamsOnPage);
constexpr int attack = 0, defence = 1;
constexpr SceneId warScenes[]{SceneId(2001), SceneId(2002), SceneId(2003)}, duelScene(3001);

/// The side of the lord's teams: defenders if the city is his kingdom's, otherwise attackers.
int sideOf(const Player& player, const Battle& battle) {
    return battle.country[defence] == countryOf(player) ? defence : attack;
}

/// The lord's teams in a battle.
std::vector<TeamRecord*> teamsIn(War& war, const Battle& battle) {
    std::vector<TeamRecord*> teams;
    for (TeamRecord& team : war.teams) {
        bool here = battle.mode == WatchMode::City
                        ? team.TeamState == E_PlayerState_Fight && team.TeamCity.value == battle.target
                        : team.TeamState == E_PlayerState_Misty && team.TeamMistyIndex.value == battle.target;
        if (here) teams.push_back(&team);
    }
    return teams;
}

Count strength(Player& player, const Battle& battle, int side) {
    return battle.others[side] +
           (side == sideOf(player, battle) ? std::ssize(teamsIn(War::of(player), battle)) : 0);
}

/// How many fighters of each kingdom a side has. The lord's teams and their clones may support the attack of
/// another kingdom.
std::vector<CityForce> forcesOf(Player& player, const Battle& battle, int side) {
    Count all = strength(player, battle, side), own = all - battle.others[side];
    if (side == sideOf(player, battle)) own += std::ssize(battle.clones);
    if (!own || battle.country[side] == countryOf(player)) return {{battle.country[side], all}};
    return {{battle.country[side], all - own}, {countryOf(player), own}};
}

/// How many guards a country has in each of its cities. Kingdoms of higher levels have more. Each city also
/// has one to three guards of its own.
Count guardsOf(const War& war, COUNTRY_TYPE country) {
    constexpr Count ofOthers = 2;
    if (!war::isKingdom(country)) return ofOthers;
    return war::GetIdByInfo(country, war.countries[country - 1].Level).number("OArmyNum");
}

/// The kingdom that attacks a burning city. This is the lord's kingdom if it has a neighbouring city and does
/// not own the burning one; otherwise another kingdom with a neighbouring city; otherwise any other kingdom.
COUNTRY_TYPE attackerOf(Player& player, CityId city) {
    const War& war = War::of(player);
    COUNTRY_TYPE own = countryOf(player), owner = war.cities.GetCityCountry(city);
    auto owned = [&](CityId one) { return war.cities.GetCityCountry(one) == own; };
    if (owner != own && std::ranges::any_of(war::GetAroundLinkCity(city), owned)) return own;
    if (COUNTRY_TYPE rival = rivalAt(war, city)) return rival;
    // Starts the search at a different kingdom for each city, so that the lord meets both others at home.
    std::size_t number = std::size_t(city.value);
    while (war::kingdoms[number % 3] == own || war::kingdoms[number % 3] == owner) ++number;
    return war::kingdoms[number % 3];
}

/// A simulated fighter, by his number. Attackers are other lords, defenders are guards.
OtherLord simulatedFighter(const Battle& battle, int side, Count number) {
    constexpr int levelsApart = 4;
    OtherLord who = otherLord(1 + battle.target * 40 + side * 20 + number);
    who.level = battle.level;
    if (battle.mode == WatchMode::City) who.level = std::max(1, who.level - int(who.rank % levelsApart));
    return who;
}
/// The simulated fighter with this number if he is a clone, otherwise nullptr.
const TeamRecord* cloneAt(const Player& player, const Battle& battle, int side, Count number) {
    Count clone = number - (battle.others[side] - std::ssize(battle.clones));
    return side == sideOf(player, battle) && clone > 0 ? &battle.clones[std::size_t(clone - 1)] : nullptr;
}
std::string nameOf(const Battle& battle, int side, const OtherLord& who) {
    return side == attack ? who.name : battle.guards;
}

Battle* watched(Player& player) {
    War& war = War::of(player);
    auto found =
        std::ranges::find_if(war.battles, [&](const Battle& battle) { return war.isWatched(battle); });
    return found == war.battles.end() ? nullptr : &*found;
}

void countTeams(Player& player, const Battle& battle) {
    player.push(MS_C_LOOK_CITY_CORPS_NUM, forcesOf(player, battle, attack), battle.country[defence],
                strength(player, battle, defence));
}

/// Uses up one fight of a team's blessings. Returns how much they strengthen the team in this fight.
Count useBlessings(Player& player, TeamId team) {
    if (!exists(team)) return 0;
    const auto& blessings = War::of(player).blessings[team.value];
    Count strength = 0;
    for (auto [giver, keeper] :
         {std::pair{SpiritBeast_QingLong, SpiritBeast_BaiHu}, {SpiritBeast_ZhuQue, SpiritBeast_XuanWu}}) {
        Count bonus = blessings[giver - 1], fights = blessings[keeper - 1];
        if (!bonus || !fights) continue;
        strength += bonus;
        addBlessing(player, team, keeper, -1);
        if (fights == 1) addBlessing(player, team, giver, -bonus);
    }
    return strength;
}

void beginRound(Player& player, Battle& battle) {
    auto teams = teamsIn(War::of(player), battle);
    int own = sideOf(player, battle);
    TeamId before = std::exchange(battle.fighter, teams.empty() ? TeamId(-1) : teams[0]->TeamIndex);
    // A duel, or a battle that the lord himself has won, starts the team's round again. That must not use up
    // more blessings.
    bool again = before == battle.fighter && player.secondsUntil(battle.roundEnds, roundTime) > 0;
    ++battle.fought;

    bool attackerWins = (battle.fought + battle.target) % 5 < 3;
    Count wound = player.dice.roll(8, 20);
    if (!teams.empty()) {
        if (const MercenaryRecord* hired = mercenary(player, int(teams[0]->TeamIndex.value)))
            wound = wound * 6 / (3 + hired->nColorID); // the better a mercenary, the less his team loses
        if (!again) battle.blessed = useBlessings(player, teams[0]->TeamIndex);
        wound = wound * 1000 / (1000 + battle.blessed);
        // Fighters for a city have about the lord's level, but armies in the fog may be far above it.
        wound = wound * std::clamp(100 * battle.level / std::max(1, player.main.level), 50, 250) / 100;
        attackerWins = (teams[0]->TeamBloodCur > wound) == (own == attack);
    }
    for (int side : {attack, defence}) {
        WatchFighter& fighter = battle.round.fightDB[side];
        Count& blood = battle.blood[side];
        if (!teams.empty() && side == own) {
            const TeamRecord& team = *teams[0];
            fighter = {team.TeamRes,   countryOf(player), team.TeamName,    "",
                       team.TeamLevel, team.TeamBloodMax, team.TeamBloodCur};
        } else {
            OtherLord who = simulatedFighter(battle, side, battle.others[side]);
            if (blood <= wound) blood = 100; // the next fighter steps forward
            fighter = {who.generals.at(0),
                       battle.country[side],
                       nameOf(battle, side, who),
                       "",
                       who.level,
                       100,
                       blood};
            if (const TeamRecord* clone = cloneAt(player, battle, side, battle.others[side]))
                fighter = {
                    clone->TeamRes, countryOf(player), clone->TeamName, "", clone->TeamLevel, 100, blood};
        }
        bool falls = attackerWins == (side == defence);
        fighter.nHPConsume = falls ? fighter.nCurHP : std::min(wound, fighter.nCurHP - 1);
        fighter.nCurHP -= fighter.nHPConsume;
    }
    battle.round.city = CityId(battle.mode == WatchMode::City ? battle.target : 0);
    battle.round.nWin = attackerWins;
    battle.round.total = roundTime * (battle.others[attack] + battle.others[defence]);
    battle.roundEnds = player.clock.now() + roundTime;
}

WatchReport reportOf(Player& player, const Battle& battle) {
    WatchReport report = battle.round;
    for (int side : {attack, defence}) report.fightDB[side].nNum = strength(player, battle, side);
    report.statyTime = std::max<Count>(2, battle.roundEnds - player.clock.now() - (roundTime - shownTime));
    return report;
}

void imprison(Player& player, TeamRecord& team) {
    team.TeamState = E_PlayerState_Cell;
    team.TeamMistyIndex = FogId(-1);
    team.TeamBloodWCity = CityId(-1); // it takes no further part in its high order
    team.TeamBloodCur = team.TeamBloodMax / 2;
    team.CellTime = player.clock.now() + captivity;
    pushTeam(player, team);
}

/// Counts a fight of the lord or one of his teams for his missions, and for his longest series of victories.
void countFight(Player& player, Battle& battle, bool won) {
    bool attacks = sideOf(player, battle) == attack, city = battle.mode == WatchMode::City;
    COUNTRY_TYPE enemy = battle.country[attacks ? defence : attack];
    if (!std::exchange(battle.joined, true) && city)
        countDeed(player, attacks ? Deed::Attack : Deed::Defence, battle.country[defence]);
    battle.streak = won ? battle.streak + 1 : 0;
    battle.result.MaxLS = std::max(battle.result.MaxLS, battle.streak);
    countDeed(player, Deed::Fight, enemy);
    countDeed(player, won ? Deed::Victory : Deed::Defeat, enemy);
    if (won && city) countDeed(player, Deed::CityVictory, enemy);
    if (won && attacks) countDeed(player, Deed::GuardVictory, enemy);
}

void endRound(Player& player, Battle& battle) {
    War& war = War::of(player);
    int own = sideOf(player, battle);
    TeamRecord* team = war.teams.find(battle.fighter);
    if (battle.fighter.value >= 0 && !std::ranges::count(teamsIn(war, battle), team))
        return; // the team has left the battle
    if (team) countFight(player, battle, battle.round.nWin == (own == attack));
    bool lordFights = team || !battle.clones.empty();
    for (int side : {attack, defence}) {
        const WatchFighter& fighter = battle.round.fightDB[side];
        bool falls = battle.round.nWin == (side == defence);
        if (!team || side != own) {
            battle.blood[side] = falls ? 100 : fighter.nCurHP;
            battle.others[side] -= falls;
            if (falls && side == own && !battle.clones.empty()) battle.clones.pop_back();
            if (lordFights && side != own) battle.result.Hurt += fighter.nHPConsume;
            continue;
        }
        battle.result.Lost += fighter.nHPConsume;
        if (falls) {
            imprison(player, *team);
        } else {
            takePrisoner(player, battle.round.fightDB[1 - side].strName);
            team->TeamBloodCur = fighter.nCurHP;
            player.push(MS_C_BS_CORPS_PARAM_UPDATE, team->TeamIndex, 0, team->TeamBloodCur);
        }
    }
}

/// The lord's rewards for a battle. A defeat brings half of them.
std::vector<WarReward> spoils(bool won) {
    Count share = won ? 2 : 1;
    return {{0, 5000 * share, "攻城犒赏"}, {1, 20 * share, "攻城犒赏"}, {5, share, "攻城犒赏"}};
}

/// Lists the rewards in the battle's result.
void enter(WarResult& result, const std::vector<WarReward>& rewards) {
    Gains gains = warrewards::gainsOf(rewards);
    result.BaseReward = gains.coins;
    result.ItemReWard = gains.items;
}

void finish(Player& player, Battle battle, int winner) {
    War& war = War::of(player);
    int own = sideOf(player, battle);
    for (TeamRecord& team : war.teams) // when a battle ends, its duels end too
        if (team.TeamState == E_PlayerState_Solo && battle.mode == WatchMode::City &&
            team.TeamCity.value == battle.target)
            team.TeamState = E_PlayerState_Fight;
    auto teams = teamsIn(war, battle);
    battle.result.win = winner == own;
    if (battle.result.Hurt > 0) {
        auto rewards = spoils(winner == own);
        enter(battle.result, rewards);
        addWarRewards(player, rewards);
    }
    if (battle.mode == WatchMode::City) {
        bool lordWins = winner == own && (!teams.empty() || !battle.clones.empty());
        COUNTRY_TYPE owner = lordWins ? countryOf(player) : battle.country[winner];
        changeCity(player, CityId(battle.target), owner, COUNTRYWAR_CITY_PEACE);
        if (owner == countryOf(player) && battle.joined)
            countDeed(player, own == attack ? Deed::Conquest : Deed::Rescue, battle.country[defence]);
        if (owner == countryOf(player)) give(player, coins::countryExp, countryExpOfCity);
    }
    for (TeamRecord* team : teams) {
        team->TeamMistyIndex = FogId(-1);
        stopTeam(player, *team, team->TeamCity);
    }
    if (war.isWatched(battle)) {
        war.watched.reset();
        player.pushBody(MS_C_BS_BATTLE_RESULT, replyFields(battle.result).body);
    }
    if (battle.mode != WatchMode::City || war.order.city.value != battle.target) return;
    addBattleResult(war.order, battle.result);
    if (winner == attack) endHighOrder(player); // the city has been conquered, or the city to hold was lost
}

bool isDecided(Player& player, const Battle& battle) {
    return strength(player, battle, attack) < 1 || strength(player, battle, defence) < 1;
}

/// Reports how many fighters are left, and starts the next round if both sides still have some.
void nextRound(Player& player, Battle& battle) {
    War& war = War::of(player);
    // A beaten town gets another guard if the lord's kingdom would otherwise have nothing left to defend.
    if (sideOf(player, battle) == defence && strength(player, battle, defence) < 1 &&
        isLastHomeTown(player, CityId(battle.target)))
        battle.others[defence] = 1;
    if (war.isWatched(battle)) countTeams(player, battle);
    if (battle.mode == WatchMode::Fog) {
        FogSlot& slot = war.fog[battle.target];
        Count all = std::max<Count>(1, table("misty").getDataById(slot.MistyIndex).number("ArmyNum"));
        slot.MonsterNums = battle.others[defence];
        slot.MonsterBlood = 100 * slot.MonsterNums / all;
        player.push(
            MS_C_FOG_STATUS_CHAGE,
            std::array<Count, 4>{battle.target, slot.MistyIndex, slot.MonsterNums, slot.MonsterBlood});
    }
    if (isDecided(player, battle)) return;
    beginRound(player, battle);
    if (war.isWatched(battle))
        player.pushBody(MS_C_BS_LOOK_RESULT, replyFields(reportOf(player, battle)).body);
}

// --- requests

Reply watch(Player& player, WatchMode mode, std::int64_t target) {
    War& war = War::of(player);
    war.watched.reset();
    if (target == (mode == WatchMode::City ? 0 : -1)) return {}; // the lord stops watching
    Battle* battle = findOrStartBattle(player, mode, target);
    if (!battle) return refuse();
    war.watched = {mode, target};
    if (sideOf(player, *battle) == attack && !std::exchange(battle->scouted, true))
        countDeed(player, Deed::Scouting, battle->country[defence]);
    if (!battle->roundEnds) beginRound(player, *battle);
    countTeams(player, *battle);
    if (mode == WatchMode::Fog) {
        std::vector<ListedTeam> teams;
        for (const TeamRecord* team : teamsIn(war, *battle)) teams.push_back({team->TeamIndex});
        player.push(MS_C_IN_FOG_CORPS_INDEX, teams);
    }
    return replyFields(reportOf(player, *battle));
}

Reply listArmy(Player& player, WatchMode, WarSide which, int page) {
    Battle* battle = watched(player);
    int side = which == WarSide::Attackers ? attack : defence;
    if (!battle || page < 1) return refuse();
    std::vector<WarListRecord> all;
    if (side == sideOf(player, *battle))
        for (const TeamRecord* team : teamsIn(War::of(player), *battle))
            all.push_back({team->TeamLevel, team->TeamName, player.main.name, E_PlayerState_Fight,
                           team->TeamID ? EnumTypeName_E_Mercenaries : EnumTypeName_E_Player});
    for (Count i = battle->others[side]; i > 0; --i) {
        OtherLord who = simulatedFighter(*battle, side, i);
        PlayerState state = all.empty() ? E_PlayerState_Fight : E_PlayerState_CWar;
        if (const TeamRecord* clone = cloneAt(player, *battle, side, i))
            all.push_back({clone->TeamLevel, clone->TeamName, player.main.name, state, EnumTypeName_E_Clone});
        else
            all.push_back({who.level, nameOf(*battle, side, who), side == attack ? who.name : "守将", state,
                           side == attack ? EnumTypeName_E_Player : EnumTypeName_E_Guard});
    }
    // Teams may have fallen since the lord saw how many pages there are.
    page = std::max(1, std::min(page, int(war::GetPageTotal(std::ssize(all)))));
    std::size_t from = std::min(all.size(), std::size_t(page - 1) * teamsShown),
                to = std::min(all.size(), from + teamsShown);
    return reply(0, page, all.size(), std::vector(all.begin() + from, all.begin() + to));
}

/// A battle of one of the lord's teams against the foremost enemy, whose level is lowered until he is clearly
/// weaker than the team: lords win about three of four such battles. The battle has not been fought yet.
ServerBattle skirmish(Player& player, const Battle& battle, const LineUp& own, SceneId scene) {
    constexpr Count mostBattles = 1'000'000; // the battle's number is random: nothing refers to it later
    int side = 1 - sideOf(player, battle);
    OtherLord enemy = simulatedFighter(battle, side, battle.others[side]);
    while (enemy.level > 1 && power(enemy.lineUp()) > power(own) * 8 / 10) --enemy.level;
    return {scene, PointIndex(1), player.dice.roll(1, mostBattles), own, enemy.lineUp()};
}

/// Removes the foremost enemy, whom the lord has beaten himself.
void removeForemost(Player& player, Battle& battle) {
    int side = 1 - sideOf(player, battle);
    --battle.others[side];
    battle.result.Hurt += std::exchange(battle.blood[side], 100);
}

/// The battle takes place on the ground of the defending kingdom, or on the lord's own if no kingdom defends.
Reply joinFight(Player& player, WatchMode, CityId) {
    Battle* battle = watched(player);
    if (!battle || isDecided(player, *battle)) return refuse();
    COUNTRY_TYPE ground =
        war::isKingdom(battle->country[defence]) ? battle->country[defence] : countryOf(player);
    ServerBattle fight =
        skirmish(player, *battle, lineUp(player), warScenes[war::isKingdom(ground) ? ground - 1 : 0]);
    fightBattle(fight, player.dice);
    countFight(player, *battle, fight.won());
    if (fight.won()) {
        removeForemost(player, *battle);
        nextRound(player, *battle);
    }
    return replyFields(fight);
}

/// Takes the last of the lord's teams out of the battle for a city, so that it can fight a duel.
Reply prepareDuel(Player& player, CityId city) {
    War& war = War::of(player);
    Battle* battle = findOrStartBattle(player, WatchMode::City, city.value);
    auto teams = battle ? teamsIn(war, *battle) : std::vector<TeamRecord*>();
    if (teams.empty()) return refuse();
    teams.back()->TeamState = E_PlayerState_Solo;
    ++battle->others[sideOf(player, *battle)]; // a simulated fighter replaces the team
    pushTeam(player, *teams.back());
    return reply(ListedTeam{teams.back()->TeamIndex});
}

Reply duel(Player& player, TeamId number) {
    TeamRecord* team = War::of(player).teams.find(number);
    if (!team || team->TeamState != E_PlayerState_Solo) return refuse();
    Battle* battle = findOrStartBattle(player, WatchMode::City, team->TeamCity.value);
    if (!battle || isDecided(player, *battle)) {
        stopTeam(player, *team, team->TeamCity); // the battle has ended meanwhile
        return refuse();
    }
    Count& standIn = battle->others[sideOf(player, *battle)];
    standIn = std::max<Count>(0, standIn - 1);
    const MercenaryRecord* hired = mercenary(player, number.value);
    ServerBattle fight =
        skirmish(player, *battle, hired ? teamOf(*hired).lineUp() : lineUp(player), duelScene);
    Losses losses = fightBattle(fight, player.dice);
    countFight(player, *battle, fight.won());
    Count& life = team->TeamBloodCur;
    Count lost = std::min(life * losses.team / 100, life - fight.won()); // a winner survives
    life -= lost;
    auto rewards = spoils(fight.won());
    WarResult result{fight.won(), fight.won(), losses.enemies, lost};
    enter(result, rewards);
    addWarRewards(player, rewards);
    team->TeamState = E_PlayerState_Fight;
    life > 0 ? pushTeam(player, *team) : imprison(player, *team);
    if (fight.won()) removeForemost(player, *battle);
    nextRound(player, *battle); // the current one may have begun with the team's life before the duel
    player.pushBody(MS_C_BS_PVP_REWARD_INFO, replyFields(result).body);
    return replyFields(fight);
}

Reply sendClones(Player& player, TeamId number, Count count, CityId city) {
    const TeamRecord* team = War::of(player).teams.find(number);
    Battle* battle = findOrStartBattle(player, WatchMode::City, city.value);
    if (!team || !battle || team->TeamCity != city || count < 1) return refuse();
    if (pay(player, price(war::GetConsumeFenShenID()), count)) return refuse();
    battle->others[sideOf(player, *battle)] += count;
    battle->clones.insert(battle->clones.end(), std::size_t(count), *team);
    if (War::of(player).isWatched(*battle)) countTeams(player, *battle);
    return reply();
}

Reply claimReward(Player& player, int id) {
    auto& rewards = War::of(player).rewards;
    Reason why = NoSuchReward;
    for (WarReward& reward : rewards) {
        if (id != warrewards::allSlots && reward.id != id) continue;
        if (why) why = reward.num ? Reason() : RewardTaken;
        give(player, warrewards::gainsOf({reward}));
        reward.num = 0;
    }
    if (why) return refuse(why);
    player.push(MS_C_BS_SEND_REWARD, rewards);
    return reply();
}

} // namespace

void addWarRewards(Player& player, const std::vector<WarReward>& rewards) {
    auto& pile = War::of(player).rewards;
    for (const WarReward& reward : rewards) {
        auto same = std::ranges::find(pile, reward.id, &WarReward::id);
        if (same == pile.end()) {
            pile.push_back(reward);
        } else {
            same->num += reward.num;
            same->name = reward.name;
        }
    }
    player.push(MS_C_BS_SEND_REWARD, pile);
}

Battle* findOrStartBattle(Player& player, WatchMode mode, std::int64_t target) {
    War& war = War::of(player);
    for (Battle& battle : war.battles)
        if (battle.mode == mode && battle.target == target) return &battle;
    COUNTRY_TYPE own = countryOf(player);
    Battle battle{mode, target};
    if (mode == WatchMode::Fog) {
        if (!exists(FogId(target)) || teamsIn(war, battle).empty()) return nullptr;
        battle.country = {own, COUNTRY_TYPE_QUN};
        battle.others = {0, war.fog[target].MonsterNums};
        TableRow region = table("misty").getDataById(std::max(1, war.fog[target].MistyIndex));
        TableRow army = table("countryarmy").getDataById(region.number("ArmyID"));
        battle.level = int(army.number("ArmyLv"));
        battle.guards = army.text("ArmyName");
    } else {
        const WarCity* city = war.cities.find(CityId(target));
        bool burns = city && city->State == COUNTRYWAR_CITY_BURN;
        if (!city || (!burns && teamsIn(war, battle).empty())) return nullptr;
        // If the city burns, simulated fighters already attack it. Otherwise the lord's team starts the
        // battle alone.
        battle.country = {burns ? attackerOf(player, CityId(target)) : own, city->Country};
        battle.others = {burns ? 5 : 0, 1 + guardsOf(war, city->Country) + target % 3};
        battle.level = player.main.level;
        battle.guards = std::string(nameOf(city->Country)) + "守军";
        if (!burns) changeCity(player, CityId(target), city->Country, COUNTRYWAR_CITY_BURN);
    }
    war.battles.push_back(battle);
    return &war.battles.back();
}

GeneralId nextDefender(const War& war, FogId region) {
    Battle battle{WatchMode::Fog, region.value};
    return simulatedFighter(battle, defence, war.fog[region.value].MonsterNums).generals.at(0);
}

void fightRounds(Player& player) {
    War& war = War::of(player);
    // findOrStartBattle() creates the battles of teams that have just entered the fog. Older builds did not
    // save any battles, so in their saves those of all fighting teams are missing.
    for (const TeamRecord& team : war.teams) {
        if (team.TeamState == E_PlayerState_Fight)
            findOrStartBattle(player, WatchMode::City, team.TeamCity.value);
        if (team.TeamState == E_PlayerState_Misty)
            findOrStartBattle(player, WatchMode::Fog, team.TeamMistyIndex.value);
    }
    for (std::size_t i = 0; i < war.battles.size();) {
        Battle& battle = war.battles[i];
        if (isDecided(player, battle)) {
            int winner = strength(player, battle, defence) < 1 ? attack : defence;
            Battle over = std::move(battle);
            war.battles.erase(war.battles.begin() + i);
            finish(player, std::move(over), winner);
            continue;
        }
        if (!war.isWatched(battle) && teamsIn(war, battle).empty() && battle.clones.empty()) {
            battle.roundEnds = 0;
        } else if (!battle.roundEnds) {
            beginRound(player, battle);
        } else if (!player.secondsUntil(battle.roundEnds, roundTime)) {
            endRound(player, battle);
            nextRound(player, battle);
            // Ends the battle at once: a high order that is lost with it needs its result.
            if (isDecided(player, battle)) continue;
        }
        ++i;
    }
}

static const Feature siegeAnswers([](Answers& answers) {
    answers.on(Packet_GetCityFightCountryInfo, [](Player& player, CityId city) {
        Battle* battle = findOrStartBattle(player, WatchMode::City, city.value);
        if (!battle) return refuse();
        CityForces forces;
        for (int side : {attack, defence}) forces.push_back(forcesOf(player, *battle, side));
        return reply(forces);
    });
    answers.on(Packet_GetCountryWarInfo, watch);
    answers.on(Packet_GetCountryWarFightData, joinFight);
    answers.on(Packet_GetWarList, listArmy);
    answers.on(Packet_GetWarTCList, [](Player& player, PlayerState purpose, CountedList<TeamId> asked) {
        std::vector<ListedTeam> able;
        for (TeamId number : asked)
            if (auto* team = War::of(player).teams.find(number);
                team && team->TeamState == E_PlayerState_Fight && mayMarch(player, *team, purpose))
                able.push_back({number});
        return reply(able);
    });
    answers.on(Packet_WarSingleFight, prepareDuel);
    answers.on(Packet_GetWarSingleFightData, duel);
    answers.on(Packet_Avatar, sendClones);
    answers.on(Packet_RewardGet, claimReward);
});
