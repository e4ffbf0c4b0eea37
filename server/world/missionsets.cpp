// Each set of shared missions is drawn from the design tables and lasts until the next set. Missions start
// with random progress, as if others had worked on them.
#include "server/world/missionsets.h"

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

namespace {

struct TaskSet {
    Count period = 0; ///< identifies the set: a new number means a new set
    MissionTasks country, personal;
    bool rewarded = false; ///< whether the reward for the whole set was claimed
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
    std::tuple{&TaskSet::period, &TaskSet::country, &TaskSet::personal, &TaskSet::rewarded};
template <>
inline constexpr auto wire<Sets> =
    std::tuple{&Sets::kingdoms, &Sets::level, &Sets::trial, &Sets::corpsDay, &Sets::corps};

namespace {

void add(Player& player, MissionTasks& list, int index, std::int64_t task) {
    if (!table("task").getDataById(task)) return;
    MissionTaskRecord one;
    one.Index = index;
    one.TaskID = MissionId(task);
    one.RewardID = rewardOf(player, table("task").getDataById(task).number("RewPara"));
    one.Count = player.dice.roll(0, targetOf(task) - 1);
    list.push_back(one);
}

/// Completes the first open mission. Returns nullptr if there is none.
MissionTaskRecord* finishNext(MissionTasks& list) {
    for (MissionTaskRecord& one : list)
        if (one.TaskState == NotFinished) {
            one.TaskState = FinishedNotReceived;
            one.Count = targetOf(one.TaskID.value);
            return &one;
        }
    return nullptr;
}

MissionTaskRecord* find(MissionTasks& list, int index) {
    auto found = std::ranges::find_if(list, [&](const auto& one) { return one.Index == index; });
    return found == list.end() ? nullptr : &*found;
}

/// Whose city a task is about (column `CondID1`).
enum Side { AnotherKingdom = 1, OwnKingdom };
Side sideOf(std::int64_t task) { return table("task").getDataById(task).id<Side>("CondID1"); }

/// Sets the city of a mission: an enemy city to conquer, or a city of the lord's own kingdom to defend.
void aim(const Player& player, MissionTaskRecord& task) {
    int country = player.main.nCountry;
    if (Side side = sideOf(task.TaskID.value); side == AnotherKingdom) {
        int enemy = country % 3 + 1;
        auto cities = table("countrycity").getArrDataByField("InitialCoun", enemy);
        if (cities.empty()) return;
        task.AttackType = enemy;
        task.AttackID = CityId(cities[task.TaskID.value % cities.size()].number("CityID"));
    } else if (side == OwnKingdom) {
        // The mission names a city next to the capital, because fog may cover the others.
        task.DefenseType = country;
        task.DefenseID = war::cityOfKingdom(COUNTRY_TYPE(country), 2);
    }
}

constexpr int noon = 12, evening = 20; ///< the hours at which the three kingdoms get new missions

/// Seconds until the three kingdoms get new missions.
Count kingdomsLeft(const Player& player) {
    int hour = player.clock.date().hour;
    return untilHour(player, hour < noon ? noon : hour < evening ? evening : 24 + noon);
}

/// Seconds left of the current trial, or 0. Trials take place on Saturdays from 14:30 to 15:30; for veterans,
/// every day, all day.
Count trialLeft(const Player& player) {
    constexpr int veteranLevel = 60;
    if (player.main.level >= veteranLevel) return untilTomorrow(player);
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

Count periodOf(const Player& player, MissionKind kind) {
    if (kind != Mission_CountryWar) return today(player) * 10;
    engine::Date begun = player.clock.date();
    int hour = begun.hour;
    // The missions that appear in the evening last until noon of the next day.
    if (hour < noon) begun = player.clock.date(player.clock.now() - (hour + noon) * anHour);
    bool daytime = hour >= noon && hour < evening;
    return ((begun.year * 100 + begun.month) * 100 + begun.day) * 10 + (daytime ? 1 : 2);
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
    if (std::exchange(set.period, period) == period) return set;
    // Level-up missions show no deadline, so their rewards wait until they are claimed.
    auto replaced = [kind](const MissionTaskRecord& one) {
        return kind != Mission_Special || one.TaskState != FinishedNotReceived;
    };
    std::erase_if(set.country, replaced);
    std::erase_if(set.personal, replaced);
    set.rewarded = false;
    int index = 0;
    if (kind == Mission_CountryWar) {
        const DataTable& worlds = table("worldtask");
        TableRow row = worlds.rows()[period % worlds.rows().size()];
        for (const char* column : {"WorldTaskA", "WorldTaskB"})
            add(player, set.country, ++index, row.number(column));
        for (int i = 1; i <= 4; ++i) add(player, set.personal, ++index, row.number({"PlayerTask#", i}));
    } else {
        // There are four types of tasks, each with three grades.
        int first = kind == Mission_Special ? 3101 : 3201, grade = std::min(player.main.level / 34, 2);
        for (int i = 0; i < 4; ++i)
            if (MissionTasks& list = i % 2 ? set.personal : set.country; !find(list, ++index))
                add(player, list, index, first + 3 * i + grade);
    }
    for (MissionTaskRecord& task : set.country) aim(player, task);
    finishNext(set.personal);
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

/// Whether the lord can do a legion mission: he attacks only cities of other kingdoms, and defends only
/// cities of his own.
bool suits(const Player& player, std::int64_t task) {
    bool own = table("task").getDataById(task).number("CondID2") == player.main.nCountry;
    return sideOf(task) != (own ? AnotherKingdom : OwnKingdom);
}

void drawCorpsMissions(Player& player) {
    CorpsMissions& corps = player.stored<Sets>().corps;
    MissionTasks& list = corps.CorpsMission;
    std::erase_if(
        list, [](const auto& one) { return one.TaskState == NotFinished || one.TaskState == HaveReceived; });
    auto group = 1001 + std::min(player.main.level / 25, 3);
    std::vector<std::int64_t> tasks;
    for (int i = 1; i <= 20; ++i)
        if (auto task = table("taskdrop").getDataById(group).number({"TaskID_#", i});
            task > 0 && suits(player, task))
            tasks.push_back(task);
    for (int index = 1; index <= 7 && !tasks.empty(); ++index) {
        if (find(list, index)) continue;
        auto chosen = tasks.begin() + player.dice.roll(0, tasks.size() - 1);
        add(player, list, index, *chosen);
        tasks.erase(chosen);
    }
    if (std::ranges::none_of(list, [](const auto& one) { return one.TaskState == FinishedNotReceived; }))
        finishNext(list);
    player.pushBody(MS_C_SEND_CORPS_TASK_DATA, replyFields(corps).body);
}

CorpsMissions& corpsOf(Player& player) {
    Sets& sets = player.stored<Sets>();
    if (!player.main.nCorps || std::exchange(sets.corpsDay, today(player)) == today(player))
        return sets.corps;
    sets.corps.SurPlusFinishTimes = std::min(sets.corps.SurPlusFinishTimes + globalParameter("LegioTask", 1),
                                             missions::GetCorpsMission_TopFinishTimes());
    sets.corps.FreeRefreshTimes = globalParameter("LegioTask", 3);
    drawCorpsMissions(player);
    return sets.corps;
}

Reply claimOfCorps(Player& player, int index) {
    CorpsMissions& corps = corpsOf(player);
    MissionTaskRecord* task = find(corps.CorpsMission, index);
    if (!task || task->TaskState != FinishedNotReceived) return refuse(0);
    if (corps.SurPlusFinishTimes < 1) return reply(0);
    --corps.SurPlusFinishTimes;
    give(player, reward(task->RewardID));
    task->TaskState = HaveReceived;
    for (MissionTaskRecord* changed : {task, finishNext(corps.CorpsMission)})
        if (changed) tellChange(player, Mission_Corps, *changed);
    return reply(1);
}

} // namespace

CorpsMissions corpsMissions(Player& player) { return player.main.nCorps ? corpsOf(player) : CorpsMissions(); }

Reply refreshCorpsMissions(Player& player) {
    CorpsMissions& corps = corpsOf(player);
    if (!player.main.nCorps) return refuse(1060);
    if (corps.FreeRefreshTimes > 0)
        --corps.FreeRefreshTimes;
    else if (int code = pay(player, price(missions::GetCorpsMission_RefreshConfuse())))
        return refuse(code);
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
        return replyFields(
            CWarMissions{kingdomsLeft(player), rewardOfSet(set), stateOf(set), set.country, set.personal},
            type);
    }
    if (type == E_WORLD_TASK_TRIAL) {
        if (trialLeft(player) == 0) return replyFields(ShiLianMissions(), type);
        TaskSet& set = setOf(player, Mission_ShiLian);
        return replyFields(ShiLianMissions{trialLeft(player), set.country, set.personal}, type);
    }
    if (!isLevelUp(type)) return refuse(0);
    TaskSet& set = setOf(player, Mission_Special);
    return replyFields(LevelUpMissions{type, set.country, set.personal}, type);
}

Reply claimTask(Player& player, MissionKind kind, int index) {
    if (kind == Mission_Corps) return claimOfCorps(player, index);
    if (kind != Mission_CountryWar && kind != Mission_Special && kind != Mission_ShiLian) return refuse(0);
    TaskSet& set = setOf(player, kind);
    if (kind == Mission_CountryWar && index == 0) {
        if (stateOf(set) != FinishedNotReceived) return refuse(0);
        give(player, reward(rewardOfSet(set)));
        set.rewarded = true;
        return reply(1);
    }
    MissionTaskRecord* task = find(set.country, index);
    if (!task) task = find(set.personal, index);
    if (!task || task->TaskState != FinishedNotReceived) return refuse(0);
    give(player, reward(task->RewardID));
    task->TaskState = HaveReceived;
    MissionTasks changed{*task};
    if (auto* next = finishNext(set.country))
        changed.push_back(*next);
    else if ((next = finishNext(set.personal)))
        changed.push_back(*next);
    if (kind == Mission_CountryWar)
        player.push(
            MS_C_SEND_WAR_COUNTRY_TASK_DATA, E_WORLD_TASK_THREE_KINGDOMS, kingdomsLeft(player), changed);
    else
        player.push(MS_C_SEND_WAR_COUNTRY_TASK_DATA,
                    kind == Mission_ShiLian ? E_WORLD_TASK_TRIAL : levelUpOf(player), changed);
    return reply(1);
}

void advanceMissionSets(Player& player) {
    auto advance = [&](MissionKind kind, MissionTasks& list) {
        auto task = std::ranges::find(list, NotFinished, &MissionTaskRecord::TaskState);
        if (task == list.end() || !takesPart(player, kind)) return;
        if (++task->Count >= targetOf(task->TaskID.value)) task->TaskState = FinishedNotReceived;
        tellChange(player, kind, *task);
    };
    advance(Mission_Corps, corpsOf(player).CorpsMission);
    for (MissionKind kind : {Mission_CountryWar, Mission_Special, Mission_ShiLian}) {
        advance(kind, setOf(player, kind).country);
        advance(kind, setOf(player, kind).personal);
    }
}

bool hasClaimable(Player& player, MissionKind kind) {
    if (!takesPart(player, kind)) return false;
    auto claimable = [](const auto& one) { return one.TaskState == FinishedNotReceived; };
    if (kind == Mission_Corps) return std::ranges::any_of(corpsOf(player).CorpsMission, claimable);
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

bool pushNewReleases(Player& player) {
    if (player.stored<Sets>().announced == availableSets(player)) return false;
    pushReleases(player);
    return true;
}
