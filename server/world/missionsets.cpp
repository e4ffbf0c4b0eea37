// Each set of missions is drawn from the design tables and lasts until the next set. What others in the
// lord's kingdom do for it is computed from the clock, so it includes the time in which he was offline.
#include "server/world/missionsets.h"

#include "engine/log.h"
#include "game/Base/times.h"
#include "game/Main/CountryWar/CountryWarData.h"
#include "game/Main/MissionNormal/MissionNormalData.h"
#include "game/Network/PacketCmd.h"
#include "game/Rules/gate.h"
#include "game/serverDB/DataTable.h"
#include "server/world/conditions.h"
#include "server/world/goals.h"
#include "server/world/goods.h"
#include "server/world/progress.h"
#include "server/world/war.h"

namespace {

struct TaskSet {
    Count period = 0;      ///< identifies the set: a new number means a new set
    MissionTasks country;  ///< others in the lord's kingdom work on these missions too
    MissionTasks personal; ///< only the lord's own deeds count
    bool rewarded = false; ///< whether the reward for the whole set was claimed
    Count helped = 0;      ///< the moment up to which the work of others has been added
};

struct Sets {
    static constexpr auto name = "missionsets";
    TaskSet kingdoms, level, trial;
    Count corpsDay = 0;
    CorpsMissions corps;
    Count announced = 0; ///< the availableSets() that the client knows; not saved
};

} // namespace

template <>
inline constexpr auto wire<TaskSet> =
    fields<&TaskSet::period, &TaskSet::country, &TaskSet::personal, &TaskSet::rewarded, &TaskSet::helped>;
template <>
inline constexpr auto wire<Sets> =
    fields<&Sets::kingdoms, &Sets::level, &Sets::trial, &Sets::corpsDay, &Sets::corps>;

namespace {

void add(Player& player, MissionTasks& list, int index, std::int64_t task) {
    if (!table("task").getDataById(task)) return;
    MissionTaskRecord one;
    one.Index = index;
    one.TaskID = MissionId(task);
    one.RewardID = rewardOf(player, table("task").getDataById(task).number("RewPara"));
    list.push_back(one);
}

/// What the missions with this text in the table `task` count.
struct NamedDeed {
    std::string_view text;
    Deed deed;
    bool inARow = false; ///< whether a defeat sets the count back to 0
};
constexpr NamedDeed namedDeeds[] = {
    {"在国战中参战%d场", Deed::Fight},
    {"全国将士共征战%d场", Deed::Fight},
    {"在国战中击败敌军%d支", Deed::Victory},
    {"击败敌军%d支", Deed::Victory},
    {"在试炼中连胜%d场", Deed::Victory, true},
    {"全国在城池争夺中共获胜%d场", Deed::CityVictory},
    {"全国在试炼中共击败守军%d支", Deed::GuardVictory},
    {"在国战中俘虏敌将%d名", Deed::Capture},
    {"攻打敌城%d次", Deed::Attack},
    {"防守城池%d次", Deed::Defence},
    {"全国共攻占敌国城池%d座", Deed::Conquest},
    {"全国在试炼中共攻占城池%d座", Deed::Conquest},
    {"全国共守住城池%d座", Deed::Rescue},
    {"守住我国城池%d座", Deed::Rescue},
    {"全国在试炼中共行军%d次", Deed::March},
    {"率队抵达任务城池%d次", Deed::Arrival},
    {"驰援激战中的城池%d次", Deed::Support},
    {"突进敌城%d次", Deed::Charge},
    {"观战敌城激战%d场", Deed::Scouting},
    {"全国共捐献军团贡献%d点", Deed::Donation},
};

/// What a mission counts; nullptr if no deed counts for it.
const NamedDeed* deedOf(MissionId task) {
    std::string_view text = table("task").getDataById(task).text("Text");
    auto found = std::ranges::find(namedDeeds, text, &NamedDeed::text);
    if (found != std::end(namedDeeds)) return found;
    if (!text.empty()) engine::log("\"{}\" counts no deed: see namedDeeds in missionsets.cpp", text);
    return nullptr;
}

bool claimable(const MissionTaskRecord& task) { return task.TaskState == FinishedNotReceived; }

MissionTaskRecord* find(MissionTasks& list, int index) {
    auto found = std::ranges::find_if(list, [&](const auto& one) { return one.Index == index; });
    return found == list.end() ? nullptr : &*found;
}

/// Whose city a task is about (column `CondID1`).
enum Side { AnotherKingdom = 1, OwnKingdom };
Side sideOf(std::int64_t task) { return table("task").getDataById(task).id<Side>("CondID1"); }

/// The cities that the lord's teams can reach to attack another kingdom, or to defend their own.
std::vector<CityId> battlefields(Player& player, Side side) {
    war::Front front = frontOf(player);
    std::vector<CityId> cities;
    if (side == AnotherKingdom)
        cities = front.frontier();
    else
        for (const war::CityRoadNode& city : war::cities())
            if (front.owns(city.CurNode) && front.burns(city.CurNode)) cities.push_back(city.CurNode);
    std::erase_if(cities, [&](CityId city) {
        war::CityTap tap = front.meaningOfTap(city);
        return !war::isKingdom(front.cities.GetCityCountry(city)) ||
               (tap != war::CityTap::Peace && tap != war::CityTap::Contested) ||
               front.PathFinding(war::GetMainCityByCountry(front.country), city).way.empty();
    });
    return cities;
}

/// Names a city where the lord can do the mission now: one to conquer if the mission asks for that, otherwise
/// one to defend. If there is none, it is a city next to a capital, because fog may cover the others. A
/// completed mission keeps its city.
void aim(Player& player, MissionTaskRecord& task) {
    if (task.TaskState != NotFinished) return;
    bool attacks = sideOf(task.TaskID.value) == AnotherKingdom;
    CityId& city = attacks ? task.AttackID : task.DefenseID;
    auto cities = battlefields(player, attacks ? AnotherKingdom : OwnKingdom);
    if (cities.empty())
        city = war::cityOfKingdom(
            COUNTRY_TYPE(attacks ? player.main.nCountry % 3 + 1 : player.main.nCountry), 2);
    else if (!std::ranges::count(cities, city))
        city = cities[task.TaskID.value % cities.size()];
    (attacks ? task.AttackType : task.DefenseType) = War::of(player).cities.GetCityCountry(city);
}

constexpr int noon = 12, evening = 20; ///< the hours at which the three kingdoms get new missions
bool isDaytime(const Player& player) {
    int hour = player.clock.date().hour;
    return hour >= noon && hour < evening;
}

/// Seconds until the three kingdoms get new missions.
Count kingdomsLeft(const Player& player) {
    int hour = player.clock.date().hour;
    return untilHour(player, hour < noon ? noon : hour < evening ? evening : 24 + noon);
}

/// Trials take place on Saturdays from 14:30 to 15:30; for lords of level 60 and above, every day, all day.
bool hasTrialAllDay(const Player& player) { return player.main.level >= 60; }

/// Seconds left of the current trial, or 0.
Count trialLeft(const Player& player) {
    if (hasTrialAllDay(player)) return untilTomorrow(player);
    Count since = secondsOfDay(player.clock.date()) - (14 * 60 + 30) * 60;
    return player.clock.date().weekday == 6 && since >= 0 && since < anHour ? anHour - since : 0;
}

E_WORLD_MISSION_TASK_TYPE levelUpOf(const Player& player) {
    return missions::levelUpOf(player.main.nCountry);
}

/// Whether the lord has missions of this kind now.
bool takesPart(const Player& player, MissionKind kind) {
    if (!openFor(kind == Mission_Corps ? eVipFunction_25 : eVipFunction_26, player.main)) return false;
    return kind == Mission_Corps ? bool(player.main.nCorps)
                                 : kind != Mission_ShiLian || trialLeft(player) > 0;
}

void tellChange(Player& player, MissionKind kind, const MissionTaskRecord& task) {
    player.push(MS_C_NOTIFY_TASK_UPDATE, 0, kind, task.TaskID, task.TaskState, task.RewardID, task.Count,
                task.TakeTime, task.Index);
}

void advance(Player& player, MissionKind kind, MissionTaskRecord& task, Count times) {
    if (task.TaskState != NotFinished) return;
    Count target = targetOf(task.TaskID.value);
    task.Count = std::min(target, task.Count + times);
    if (task.Count == target) task.TaskState = FinishedNotReceived;
    tellChange(player, kind, task);
}

Count periodOf(const Player& player, MissionKind kind) {
    if (kind != Mission_CountryWar) return today(player) * 10;
    engine::Date begun = player.clock.date();
    int number = isDaytime(player) ? 1 : 2;
    // The missions that appear in the evening last until noon of the next day.
    if (begun.hour < noon) begun = player.clock.date(player.clock.now() - (begun.hour + noon) * anHour);
    return ((begun.year * 100 + begun.month) * 100 + begun.day) * 10 + number;
}

void drawSet(Player& player, MissionKind kind, TaskSet& set, Count period) {
    if (kind == Mission_Special && period > set.period) // others have completed the old missions meanwhile
        for (MissionTaskRecord& task : set.country) advance(player, kind, task, targetOf(task.TaskID.value));
    // Level-up missions show no deadline, so their rewards wait until they are claimed.
    auto replaced = [kind](const MissionTaskRecord& one) {
        return kind != Mission_Special || one.TaskState != FinishedNotReceived;
    };
    std::erase_if(set.country, replaced);
    std::erase_if(set.personal, replaced);
    set.period = period;
    set.rewarded = false;
    set.helped = 0;
    int index = 0;
    if (kind == Mission_CountryWar) {
        const DataTable& worlds = table("worldtask");
        TableRow row = worlds.rows()[period % worlds.rows().size()];
        for (const char* column : {"WorldTaskA", "WorldTaskB"})
            add(player, set.country, ++index, row.number(column));
        for (int i = 1; i <= 4; ++i) add(player, set.personal, ++index, row.number({"PlayerTask#", i}));
        for (MissionTaskRecord& task : set.country) aim(player, task);
        return;
    }
    // There are four types of tasks, each with three grades. The last type is personal, because a lord can
    // always do it alone.
    int first = kind == Mission_Special ? 3101 : 3201, grade = std::min(player.main.level / 34, 2);
    for (int i = 0; i < 4; ++i)
        if (!find(set.country, ++index) && !find(set.personal, index))
            add(player, i < 3 ? set.country : set.personal, index, first + 3 * i + grade);
}

/// Adds what others in the lord's kingdom have done for the shared missions since the last call. Without the
/// lord's help, they complete these missions `work` seconds after the set was released.
void addWorkOfOthers(Player& player, MissionKind kind, TaskSet& set) {
    Count lasts = aDay, left = untilTomorrow(player), work = 18 * anHour;
    if (kind == Mission_ShiLian && !hasTrialAllDay(player))
        lasts = anHour, left = trialLeft(player), work = 45 * aMinute;
    if (kind == Mission_CountryWar) {
        lasts = (isDaytime(player) ? evening - noon : 24 - evening + noon) * anHour;
        left = kingdomsLeft(player), work = 90 * aMinute;
    }
    // If the clock was set back, nothing is added until it reaches the same time again.
    Count now = player.clock.now(), begun = now + left - lasts, since = std::max(set.helped, begun);
    if (since >= now) return;
    set.helped = now;
    for (MissionTaskRecord& task : set.country) {
        auto done = [&](Count moment) {
            return targetOf(task.TaskID.value) * std::min(moment - begun, work) / work;
        };
        if (Count more = done(now) - done(since)) advance(player, kind, task, more);
    }
}

TaskSet& setOf(Player& player, MissionKind kind) {
    Sets& sets = player.stored<Sets>();
    TaskSet& set = kind == Mission_CountryWar ? sets.kingdoms
                   : kind == Mission_Special  ? sets.level
                                              : sets.trial;
    Count period = periodOf(player, kind);
    // Before noon, the current set is numbered by yesterday's date. Older builds used today's date: if a save
    // has such a set, keep it until noon.
    if (period < set.period && set.period == today(player) * 10) set.period = period;
    if (set.period != period) drawSet(player, kind, set, period);
    addWorkOfOthers(player, kind, set);
    return set;
}

MissionState stateOf(const TaskSet& set) {
    auto open = [](const auto& one) { return one.TaskState == NotFinished; };
    if (set.rewarded) return HaveReceived;
    return std::ranges::any_of(set.country, open) || std::ranges::any_of(set.personal, open)
               ? NotFinished
               : FinishedNotReceived;
}

RewardId rewardOfSet(const TaskSet& set) {
    const DataTable& worlds = table("worldtask");
    return worlds.rows()[set.period % worlds.rows().size()].id<RewardId>("RewOrder");
}

/// The kingdom that a mission of the war names; 0 if it names none.
COUNTRY_TYPE kingdomOf(MissionId task) { return table("task").getDataById(task).id<COUNTRY_TYPE>("CondID2"); }

/// Whether deeds that concern `country` count for a mission. A mission about other kingdoms does not count
/// cities that belong to none.
bool concerns(MissionId task, COUNTRY_TYPE country) {
    if (COUNTRY_TYPE named = kingdomOf(task)) return named == country;
    return sideOf(task.value) != AnotherKingdom || war::isKingdom(country);
}

/// Whether the lord can do a legion mission: he attacks only cities of other kingdoms that his teams can
/// reach, and defends only cities of his own. `targets`: the cities that he can attack.
bool suits(Player& player, const std::vector<CityId>& targets, MissionId task) {
    COUNTRY_TYPE kingdom = kingdomOf(task);
    const NamedDeed* named = deedOf(task);
    if (!named || sideOf(task.value) != (kingdom == countryOf(player) ? OwnKingdom : AnotherKingdom))
        return false;
    auto belongs = [&](CityId city) { return War::of(player).cities.GetCityCountry(city) == kingdom; };
    return (named->deed != Deed::Attack && named->deed != Deed::Charge) ||
           std::ranges::any_of(targets, belongs);
}

/// The legion missions that the lord can do, except those in `list`.
std::vector<std::int64_t> otherCorpsTasks(Player& player, const MissionTasks& list) {
    auto group = 1001 + std::min(player.main.level / 25, 3);
    auto targets = battlefields(player, AnotherKingdom);
    std::vector<std::int64_t> tasks;
    for (int i = 1; i <= 20; ++i)
        if (auto task = table("taskdrop").getDataById(group).number({"TaskID_#", i});
            suits(player, targets, MissionId(task)) &&
            !std::ranges::count(list, MissionId(task), &MissionTaskRecord::TaskID))
            tasks.push_back(task);
    return tasks;
}

void drawCorpsMissions(Player& player) {
    CorpsMissions& corps = player.stored<Sets>().corps;
    MissionTasks& list = corps.CorpsMission;
    const MissionTasks before = list;
    std::erase_if(
        list, [](const auto& one) { return one.TaskState == NotFinished || one.TaskState == HaveReceived; });
    auto tasks = otherCorpsTasks(player, list);
    auto isNew = [&](auto task) {
        return !std::ranges::count(before, MissionId(task), &MissionTaskRecord::TaskID);
    };
    // Missions that were not listed before come first, so that a refresh never brings the same list again.
    auto fresh = std::partition(tasks.begin(), tasks.end(), isNew) - tasks.begin();
    for (int index = 1; index <= 7 && !tasks.empty(); ++index) {
        if (find(list, index)) continue;
        auto chosen = tasks.begin() + player.dice.roll(0, (fresh > 0 ? fresh-- : std::ssize(tasks)) - 1);
        add(player, list, index, *chosen);
        tasks.erase(chosen);
    }
    player.pushBody(MS_C_SEND_CORPS_TASK_DATA, replyFields(corps).body);
}

CorpsMissions& corpsOf(Player& player) {
    Sets& sets = player.stored<Sets>();
    Count days = player.main.nCorps ? daysPassed(player, sets.corpsDay) : 0;
    if (!days) return sets.corps;
    sets.corps.SurPlusFinishTimes =
        std::min(sets.corps.SurPlusFinishTimes + days * globalParameter("LegioTask", 1),
                 missions::GetCorpsMission_TopFinishTimes());
    sets.corps.FreeRefreshTimes = globalParameter("LegioTask", 3);
    drawCorpsMissions(player);
    return sets.corps;
}

Reply claimOfCorps(Player& player, int index) {
    CorpsMissions& corps = corpsOf(player);
    MissionTaskRecord* task = find(corps.CorpsMission, index);
    if (!task || task->TaskState != FinishedNotReceived) return refuse();
    if (corps.SurPlusFinishTimes < 1) return reply(0);
    --corps.SurPlusFinishTimes;
    give(player, reward(task->RewardID));
    task->TaskState = HaveReceived;
    tellChange(player, Mission_Corps, *task);
    return reply(1);
}

} // namespace

CorpsMissions corpsMissions(Player& player) { return player.main.nCorps ? corpsOf(player) : CorpsMissions(); }

Reply refreshCorpsMissions(Player& player) {
    CorpsMissions& corps = corpsOf(player);
    if (!player.main.nCorps) return refuse(HasNoLegion);
    // Missions that can be claimed stay. If all can, or if there are no other missions, the lord would pay
    // for the same list. Claimed missions can be offered again.
    MissionTasks open = corps.CorpsMission;
    std::erase_if(open, [](const auto& one) { return one.TaskState == HaveReceived; });
    if (std::ranges::all_of(corps.CorpsMission, claimable) || otherCorpsTasks(player, open).empty())
        return refuse(NothingToReplace);
    if (corps.FreeRefreshTimes > 0)
        --corps.FreeRefreshTimes;
    else if (Reason why = pay(player, price(missions::GetCorpsMission_RefreshConfuse())))
        return refuse(why);
    drawCorpsMissions(player);
    return reply();
}

void allowCorpsMission(Player& player) {
    CorpsMissions& corps = corpsOf(player);
    ++corps.SurPlusFinishTimes;
    player.pushBody(MS_C_SEND_CORPS_TASK_DATA, replyFields(corps).body);
}

Reply worldMissions(Player& player, E_WORLD_MISSION_TASK_TYPE type) {
    if (type == E_WORLD_TASK_THREE_KINGDOMS) {
        TaskSet& set = setOf(player, Mission_CountryWar);
        for (MissionTaskRecord& task : set.country)
            aim(player, task); // the named city may have changed hands
        return replyFields(
            CWarMissions{kingdomsLeft(player), rewardOfSet(set), stateOf(set), set.country, set.personal},
            type);
    }
    if (type == E_WORLD_TASK_TRIAL) {
        if (trialLeft(player) == 0) return replyFields(ShiLianMissions(), type);
        TaskSet& set = setOf(player, Mission_ShiLian);
        return replyFields(ShiLianMissions{trialLeft(player), set.country, set.personal}, type);
    }
    if (!isLevelUp(type)) return refuse();
    TaskSet& set = setOf(player, Mission_Special);
    return replyFields(LevelUpMissions{type, set.country, set.personal}, type);
}

Reply claimTask(Player& player, MissionKind kind, int index) {
    if (kind < Mission_Corps || kind > Mission_ShiLian || !takesPart(player, kind)) return refuse();
    if (kind == Mission_Corps) return claimOfCorps(player, index);
    TaskSet& set = setOf(player, kind);
    if (kind == Mission_CountryWar && index == 0) {
        if (stateOf(set) != FinishedNotReceived) return refuse();
        give(player, reward(rewardOfSet(set)));
        set.rewarded = true;
        return reply(1);
    }
    MissionTaskRecord* task = find(set.country, index);
    if (!task) task = find(set.personal, index);
    if (!task || task->TaskState != FinishedNotReceived) return refuse();
    give(player, reward(task->RewardID));
    task->TaskState = HaveReceived;
    MissionTasks changed{*task};
    if (kind == Mission_CountryWar)
        player.push(
            MS_C_SEND_WAR_COUNTRY_TASK_DATA, E_WORLD_TASK_THREE_KINGDOMS, kingdomsLeft(player), changed);
    else
        player.push(MS_C_SEND_WAR_COUNTRY_TASK_DATA,
                    kind == Mission_ShiLian ? E_WORLD_TASK_TRIAL : levelUpOf(player), changed);
    return reply(1);
}

void countDeed(Player& player, Deed deed, COUNTRY_TYPE country, Count times) {
    auto count = [&](MissionKind kind, MissionTasks& list) {
        for (MissionTaskRecord& task : list) {
            const NamedDeed* named = deedOf(task.TaskID);
            if (!named) continue;
            if (deed == Deed::Defeat && named->inARow && task.Count > 0)
                advance(player, kind, task, -task.Count);
            if (named->deed == deed && concerns(task.TaskID, country)) advance(player, kind, task, times);
        }
    };
    if (takesPart(player, Mission_Corps)) count(Mission_Corps, corpsOf(player).CorpsMission);
    for (MissionKind kind : {Mission_CountryWar, Mission_Special, Mission_ShiLian}) {
        if (!takesPart(player, kind)) continue;
        TaskSet& set = setOf(player, kind);
        count(kind, set.country);
        count(kind, set.personal);
    }
}

bool isMissionCity(Player& player, CityId city) {
    return std::ranges::any_of(setOf(player, Mission_CountryWar).country, [&](const MissionTaskRecord& one) {
        return one.AttackID == city || one.DefenseID == city;
    });
}

bool hasClaimable(Player& player, MissionKind kind) {
    if (!takesPart(player, kind)) return false;
    if (kind == Mission_Corps) {
        const CorpsMissions& corps = corpsOf(player);
        return corps.SurPlusFinishTimes > 0 && std::ranges::any_of(corps.CorpsMission, claimable);
    }
    const TaskSet& set = setOf(player, kind);
    return std::ranges::any_of(set.country, claimable) || std::ranges::any_of(set.personal, claimable) ||
           (kind == Mission_CountryWar && stateOf(set) == FinishedNotReceived);
}

void retargetMissions(Player& player) {
    for (MissionTaskRecord& task : setOf(player, Mission_CountryWar).country) aim(player, task);
    if (player.main.nCorps) drawCorpsMissions(player);
}

/// A number that changes when the three kingdoms get new missions, and when a trial begins or ends.
static Count availableSets(const Player& player) {
    return 2 * periodOf(player, Mission_CountryWar) + (trialLeft(player) > 0);
}

void pushReleases(Player& player) {
    player.stored<Sets>().announced = availableSets(player);
    player.push(MS_C_NOTIFY_TASK_RELEASE, 1, E_WORLD_TASK_THREE_KINGDOMS, 1, noon, 0, evening, 0);
    player.push(MS_C_NOTIFY_TASK_RELEASE, 1, levelUpOf(player));
    player.push(MS_C_NOTIFY_TASK_RELEASE, 1, E_WORLD_TASK_TRIAL);
}

Count untilNewSets(const Player& player) {
    Count now = secondsOfDay(player.clock.date());
    return now == noon * anHour || now == evening * anHour ? 0 : kingdomsLeft(player);
}

void pushNewReleases(Player& player) {
    if (player.stored<Sets>().announced != availableSets(player)) pushReleases(player);
}
