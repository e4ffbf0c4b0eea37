// The lord's own missions: the main line and the daily missions. countRequests() lists the requests that
// count for daily missions. Changes are pushed as they happen.
#include "game/Network/packet/mission.h"
#include "game/Main/MissionNormal/MissionNormalLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/shop.h"
#include "game/Network/packet/vip.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/answers/tutorial.h"
#include "server/world/conditions.h"
#include "server/world/goals.h"
#include "server/world/goods.h"
#include "server/world/missionsets.h"
#include "server/world/progress.h"
#include "server/world/vip.h"

namespace {

struct Missions {
    static constexpr auto name = "missions";
    Count day = 0;
    Count score = 0;                               ///< today's score from daily missions
    std::vector<std::pair<MissionId, Count>> done; ///< how often each row of `dailytask` was done today
    std::vector<MissionId> claimed;
    std::vector<int> boxes;   ///< numbers of the claimed boxes, from 1
    std::vector<Count> steps; ///< completed missions in each group of the main line
    /// How many boxes today's score has reached. They stay open if the lord rises to a level at which they
    /// need a higher score.
    int boxesReached = 0;

    // What the client was last sent; not saved.
    std::vector<MissionRecord> mainSent;
    DailyMissions dailySent;
    Count daySent = 0;
    std::array<int, 6> points{-1, -1, -1, -1, -1, -1};
};

} // namespace

template <>
inline constexpr auto wire<Missions> =
    fields<&Missions::day, &Missions::score, &Missions::done, &Missions::claimed, &Missions::boxes,
           &Missions::steps, &Missions::boxesReached>;

namespace {

Missions& missionsOf(Player& player) {
    auto& missions = player.stored<Missions>();
    if (dayChanged(player, missions.day)) {
        missions.score = 0;
        std::erase_if(missions.done, [&](const auto& one) { return !tutorialWillClaim(player, one.first); });
        missions.claimed.clear();
        missions.boxes.clear();
        missions.boxesReached = 0;
        if (!missions.dailySent.Mission.empty())
            player.push(MS_C_NOTIFY_TASK_UPDATE, 1, Mission_Daily, 0, 0, 0, 0, 0, 0);
    }
    return missions;
}

MissionRecord record(Player& player, MissionId id, std::int64_t task, Count count) {
    MissionState state = count >= targetOf(task) ? FinishedNotReceived : NotFinished;
    return {id, state, rewardOf(player, table("task").getDataById(task).number("RewPara")),
            std::min(count, targetOf(task))};
}

/// The current mission of every group, or an empty record if the group is completed.
std::vector<MissionRecord> mainLine(Player& player) {
    const DataTable& missions = table("maintask");
    auto& steps = missionsOf(player).steps;
    std::vector<MissionRecord> list;
    for (int group = 1; !missions.getArrDataByField("GroupID", group).empty(); ++group) {
        if (int(steps.size()) < group) steps.push_back(0);
        TableRow row = missions.first("GroupID", group, "Order", steps[group - 1]);
        MissionId id(row.id());
        list.push_back(id ? record(player, id, row.number("TaskID"), achieved(player, id)) : MissionRecord());
        if (id && !meetsCondition(player, row.number("AccptCondition"))) list.back().TaskState = MissionLock;
    }
    return list;
}

Count doneToday(Player& player, MissionId id, std::int64_t task) {
    // A month card's daily reward can be claimed as long as the card runs.
    if (task == 2019) return player.main.MonthCardB > 0;
    if (task == 2021) return player.main.MonthCardA > 0;
    for (const auto& [mission, count] : missionsOf(player).done)
        if (mission == id) return count;
    return 0;
}

DailyMissions daily(Player& player) {
    Missions& known = missionsOf(player);
    DailyMissions out{known.score, {}, {}};
    int stage = missions::GetScoreStage(player.main.level);
    for (int box = 1; box <= missions::scoreBoxes; ++box) {
        if (known.score >= missions::GetBoxScore(stage, box))
            known.boxesReached = std::max(known.boxesReached, box);
        bool taken = std::ranges::count(known.boxes, box);
        out.Box.push_back({taken                       ? HaveReceived
                           : box <= known.boxesReached ? FinishedNotReceived
                                                       : NotFinished,
                           RewardId(541 + 4 * (stage - 1) + box - 1)});
    }
    for (TableRow row : table("dailytask").rows()) {
        MissionId id(row.id());
        if (!meetsCondition(player, row.number("InterceptID"))) continue;
        auto task = row.number("TaskID");
        out.Mission.push_back(record(player, id, task, doneToday(player, id, task)));
        if (std::ranges::count(known.claimed, id)) out.Mission.back().TaskState = HaveReceived;
    }
    return out;
}

bool claimable(const MissionRecord& mission) {
    return mission.TaskID && mission.TaskState == FinishedNotReceived;
}

/// Pushes whether a tab has a red dot, if that has changed.
void reportPoint(Player& player, MissionKind kind, bool point) {
    if (std::exchange(missionsOf(player).points[kind], point) != point)
        player.push(MS_C_NOTIFY_TASK_RED_POINT, kind, int(point));
}

/// Pushes the missions that have changed since the client was last sent them, and which tabs have a red dot.
void report(Player& player) {
    auto& missions = missionsOf(player);
    auto main = mainLine(player);
    auto today = daily(player);
    auto tell = [&](MissionKind kind, const std::vector<MissionRecord>& now,
                    const std::vector<MissionRecord>& before) {
        for (std::size_t i = 0; i < now.size() && i < before.size(); ++i) {
            const MissionRecord& one = now[i];
            if (one.TaskID == before[i].TaskID && one.TaskState == before[i].TaskState &&
                one.Count == before[i].Count)
                continue;
            // Mode 0 updates a mission in the client's list, mode 2 removes it.
            int mode = one.TaskID ? 0 : 2;
            player.push(MS_C_NOTIFY_TASK_UPDATE, mode, kind, mode ? before[i].TaskID : one.TaskID,
                        one.TaskState, one.RewardID, one.Count, one.TakeTime, 0);
        }
    };
    tell(Mission_MainLine, main, missions.mainSent);
    // Usually only the changed daily missions are pushed. But when the lord's level rises, he may get more
    // missions and better rewards: then a push with mode 1 makes the client request the whole list again.
    auto same = [](const auto& now, const auto& before, auto reward) {
        return std::ranges::equal(now, before, {}, reward, reward);
    };
    if (missions.dailySent.Box.empty() ||
        (same(today.Mission, missions.dailySent.Mission, &MissionRecord::RewardID) &&
         same(today.Box, missions.dailySent.Box, &ScoreBoxRecord::BoxRewardID)))
        tell(Mission_Daily, today.Mission, missions.dailySent.Mission);
    else
        player.push(MS_C_NOTIFY_TASK_UPDATE, 1, Mission_Daily, 0, 0, 0, 0, 0, 0);
    bool scored = missions.dailySent.Score != today.Score;
    for (std::size_t box = 0; box < missions.dailySent.Box.size(); ++box)
        if (today.Box[box].BoxState != missions.dailySent.Box[box].BoxState) {
            player.push(MS_C_DALIY_TREASURE_STATE_CHANGE, box, today.Box[box].BoxState, today.Score);
            scored = false;
        }
    if (scored && !missions.dailySent.Box.empty())
        player.push(MS_C_DALIY_TREASURE_STATE_CHANGE, -2, NotFinished, today.Score);
    if (!missions.mainSent.empty()) missions.mainSent = main;
    if (!missions.dailySent.Box.empty()) missions.dailySent = today;

    auto openBox = [](const ScoreBoxRecord& box) { return box.BoxState == FinishedNotReceived; };
    reportPoint(player, Mission_MainLine, std::ranges::any_of(main, claimable));
    reportPoint(player, Mission_Daily,
                std::ranges::any_of(today.Mission, claimable) || std::ranges::any_of(today.Box, openBox));
    for (MissionKind kind : {Mission_Corps, Mission_CountryWar, Mission_Special, Mission_ShiLian})
        reportPoint(player, kind, hasClaimable(player, kind));
}

/// The mission, if its reward can be claimed, or nullptr.
const MissionRecord* toClaim(const std::vector<MissionRecord>& list, MissionId id) {
    auto found = std::ranges::find_if(
        list, [&](const MissionRecord& one) { return one.TaskID == id && claimable(one); });
    return found == list.end() ? nullptr : &*found;
}

Reply claim(Player& player, MissionKind kind, std::int64_t key) {
    auto& missions = missionsOf(player);
    MissionId id(key);
    if (kind == Mission_MainLine) {
        auto list = mainLine(player);
        auto* mission = toClaim(list, id);
        if (!mission) return refuse();
        give(player, reward(mission->RewardID));
        ++missions.steps[mission - list.data()];
        return reply(1);
    }
    if (kind == Mission_Daily) {
        auto list = daily(player).Mission;
        auto* mission = toClaim(list, id);
        if (!mission) return refuse();
        give(player, reward(mission->RewardID));
        missions.claimed.push_back(id);
        missions.score += table("dailytask").getDataById(id).number("Point");
        return reply(1);
    }
    Reply out = claimTask(player, kind, int(key));
    if (out.body[0] != engine::Json(1)) return out;
    if (kind == Mission_CountryWar) countTask(player, 2022, 1);
    if (kind == Mission_Special || kind == Mission_ShiLian) countTask(player, 2023, 1);
    return out;
}

/// The row of `task` that counts victories in this scene, or 0 if there is none.
std::int64_t taskOfScene(SceneId scene) {
    TableRow row = table("scence").first("ID", scene);
    switch (row.number("SceneType")) {
        case 1: return 2001;
        case 2: return 2002;
        case 3: return 2003;
        case 5: return 2006;
    }
    return 0;
}

std::int64_t taskOfGoods(ShopId shop, GoodsGrid cell) {
    TableRow row = table("goods").first("ShopID", shop, "GoodsIndexes", cell);
    auto item = row.number("ItemID");
    return item == 212 ? 2018 : item == 211 ? 2020 : 0;
}

Reply missionList(Player& player, MissionKind kind) {
    Missions& missions = missionsOf(player);
    if (kind == Mission_MainLine) return reply(kind, missions.mainSent = mainLine(player));
    if (kind == Mission_Daily) return replyFields(missions.dailySent = daily(player), kind);
    Reply out = replyFields(corpsMissions(player));
    out.replyAs = &Packet_GetReceiveMissionCorpsData;
    return out;
}

Reply claimBox(Player& player, int box) {
    auto boxes = daily(player).Box;
    if (box < 0 || box >= std::ssize(boxes) || boxes[box].BoxState != FinishedNotReceived) return refuse();
    give(player, reward(boxes[box].BoxRewardID));
    missionsOf(player).boxes.push_back(box + 1);
    return reply(1);
}

/// Called at login, when the client has no missions yet.
void welcome(Player& player) {
    Missions& missions = missionsOf(player);
    missions.mainSent.clear();
    missions.dailySent = {};
    missions.points.fill(-1);
    missions.daySent = today(player);
    pushReleases(player);
    report(player);
}

void passSecond(Player& player) {
    if (player.main.name.empty()) return; // the lord is not created yet
    if (dayChanged(player, player.stored<Missions>().daySent)) {
        beginDay(player);
        countCards(player);
        for (auto type :
             {DungeonsType::Normal, DungeonsType::Elite, DungeonsType::Activity, DungeonsType::ClimbingTower})
            pushProgress(player, type);
        pushReleases(player);
    }
    pushNewReleases(player);
    // Missions also advance without a request: by a payment through the channel, or by the work of others.
    report(player);
}

/// Registers which requests count for daily missions. Each of them has a rule: a function that gets the
/// request's arguments and returns the task that was done (a row of `task`) and how many times.
void countRequests(Answers& answers) {
    using Counted = std::pair<std::int64_t, Count>;
    auto counts = [&answers](const auto& request, auto rule) {
        answers.after(request, [rule](Player& player, const auto&... asked) {
            auto [task, times] = rule(asked...);
            if (task) countTask(player, task, times);
            report(player);
        });
    };
    auto once = [&](const auto& request, std::int64_t task) {
        counts(request, [task](const auto&...) { return Counted(task, 1); });
    };
    counts(Packet_BattleEnd,
           [](SceneId scene, PointIndex, int stars) { return Counted(taskOfScene(scene), stars >= 0); });
    counts(Packet_BattleMopUp,
           [](SceneId scene, PointIndex, Count times) { return Counted(taskOfScene(scene), times); });
    once(Packet_GetPvpInfo, 2004);
    counts(Packet_GetDobkResult, [](DOBK_TYPE, ItemId, int times, PlayerId) { return Counted(2005, times); });
    counts(Packet_StrengthenEquip, [](Grid, E_STRENGTHEN_TYPE kind) {
        return Counted(2007, kind == E_STRENGTHEN_TYPE_NORMAL); // strengthenAll() counts its steps itself
    });
    once(Packet_OneKeyStrengthen, 0);
    once(Packet_StrengthenTreasure, 2008);
    once(Packet_LingBaoStrengthen, 2009);
    counts(Packet_EquipXiLian, [](Grid, int, int times) { return Counted(2010, times); });
    once(Packet_JingLianTreasure, 2011);
    counts(Packet_GeneralUpLevel, [](Grid, int levels) { return Counted(2012, levels); });
    once(Packet_DanYao, 2013);
    once(Packet_TianMing, 2014);
    once(Packet_ZhuanJing_LvUp, 2015);
    counts(Packet_LuckyDraw,
           [](PubType kind, int times) { return Counted(kind == PubType::Gold ? 2017 : 2016, times); });
    counts(Packet_BuyItem, [](ShopType, ShopId shop, GoodsGrid cell, Count number) {
        return Counted(taskOfGoods(shop, cell), number);
    });

    // These requests count for no daily mission, but they change the main line or what can be claimed.
    once(Packet_ChangeMatrix, 0);
    once(Packet_UseItem, 0);
    once(Packet_RechargeVIP, 0);
    once(Packet_GetReceiveMissionNormalData, 0);
    once(Packet_GetReceiveMissionBoxData, 0);
    once(Packet_GetReceiveMissionCorpsRefresh, 0);
}

} // namespace

void countTask(Player& player, std::int64_t task, Count times) {
    auto& done = missionsOf(player).done;
    for (TableRow row : table("dailytask").getArrDataByField("TaskID", task)) {
        MissionId id(row.id());
        auto found = std::ranges::find_if(done, [&](const auto& one) { return one.first == id; });
        if (found == done.end())
            done.emplace_back(id, times);
        else
            found->second += times;
    }
}

static const Feature missionAnswers([](Answers& answers) {
    answers.on(Packet_GetNormalMissionData, missionList);
    answers.on(Packet_GetReceiveMissionCWarData, worldMissions);
    answers.on(Packet_GetReceiveMissionCorpsRefresh, refreshCorpsMissions);
    answers.on(Packet_GetReceiveMissionNormalData, claim);
    answers.on(Packet_GetReceiveMissionBoxData, claimBox);
    answers.after(Packet_GetBaseData, welcome);
    answers.eachSecond(passSecond);
    countRequests(answers);
    answers.after(Packet_TreasonCountry, [](Player& player, int) { retargetMissions(player); });
    answers.after(Packet_BuyVIPNum, [](Player& player, int function, auto, auto) {
        if (function == 20) allowCorpsMission(player);
    });
});
