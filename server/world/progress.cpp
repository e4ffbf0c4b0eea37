// Progress in the campaign and the tower is stored in the form in which the client gets it.
#include "server/world/progress.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "game/Base/times.h"
#include "game/Network/PacketCmd.h"
#include "game/Rules/gate.h"
#include "game/serverDB/DataTable.h"

namespace {

struct Today {
    static constexpr auto name = "today";
    Count day = 0;
};

} // namespace

template <>
inline constexpr auto wire<Today> = fields<&Today::day>;

/// Adds the scenes and points of a type that are in the table but not yet in the lord's progress. A new scene
/// is inserted after the one that precedes it in the table.
template <class Scene>
static void followTable(std::vector<Scene>& scenes, DungeonsType type) {
    auto next = scenes.begin();
    for (TableRow row : table("scence").getArrDataByField("SceneType", int(type))) {
        auto id = row.id<SceneId>("ID");
        auto points = std::size_t(row.number("Count"));
        if (type == DungeonsType::ClimbingTower && points == 0) continue;
        auto scene = std::ranges::find(scenes, id, &Scene::SceneID);
        if (scene == scenes.end()) scene = scenes.emplace(next);
        scene->SceneID = id;
        if (scene->Point.size() < points) scene->Point.resize(points);
        next = scene + 1;
    }
}

Progress& Progress::of(Player& player) {
    auto& progress = player.stored<Progress>();
    if (std::exchange(progress.followsTable, true)) return progress;
    if (progress.normal.empty()) progress.tower.MaxLayer = progress.tower.CurrentLayer = 1;
    followTable(progress.normal, DungeonsType::Normal);
    followTable(progress.elite, DungeonsType::Elite);
    followTable(progress.activity, DungeonsType::Activity);
    followTable(progress.tower.floors, DungeonsType::ClimbingTower);
    return progress;
}

std::pair<FubenSceneRecord*, FubenPoint*> Progress::find(SceneId scene, PointIndex point) {
    auto in = [&](auto& scenes) -> std::pair<FubenSceneRecord*, FubenPoint*> {
        for (auto& one : scenes)
            if (one.SceneID == scene && point && point.value <= std::ssize(one.Point))
                return {&one, &one.Point[point.value - 1]};
        return {};
    };
    for (auto* scenes : {&normal, &elite, &tower.floors})
        if (auto found = in(*scenes); found.first) return found;
    return in(activity);
}

Reply progressReply(Player& player, DungeonsType type) {
    settleClimb(player);
    Progress& progress = Progress::of(player);
    switch (type) {
        case DungeonsType::Normal: return reply(type, progress.normal);
        case DungeonsType::Elite: return reply(type, progress.eliteFought, progress.elite);
        case DungeonsType::Activity: return reply(type, progress.activity);
        case DungeonsType::ClimbingTower:
            progress.tower.SaoDangCurTime = player.clock.now();
            return replyFields(progress.tower, type);
        default: return refuse();
    }
}

void pushProgress(Player& player, DungeonsType type) {
    player.pushBody(MS_C_FUBENBTNINFO_RETURN, progressReply(player, type).body);
}

Count* purchasesLeft(Player& player, int function) {
    switch (function) {
        case eVipFunction_12: return &player.main.VipFuben;
        case eVipFunction_13: return &player.main.VipActivity;
        case eVipFunction_14: return &player.main.VipPata;
        case eVipFunction_15: return &player.main.VipBiWu;
        case eVipFunction_16: return &player.main.VipJT;
        case eVipFunction_17: return &player.main.VipST;
        case eVipFunction_19: return &player.main.VipBiWuCD;
        case eVipFunction_20: return &player.main.VipJTRW;
    }
    return nullptr;
}

void allowPointPurchases(Player& player, Count more) {
    for (auto& scene : Progress::of(player).normal)
        for (FubenPoint& point : scene.Point) point.SurPlusTimes += more;
    pushProgress(player, DungeonsType::Normal);
}

Count purchasesAllowed(const Player& player, int function) {
    auto info = CheckVIPFunction(function, player.main);
    if (!info) return 0;
    if (info->cur_VIP >= 0 && player.main.vip >= info->cur_VIP) return info->cur_Num;
    return info->level >= 0 && player.main.level >= info->level ? std::max(0, info->levelNum) : 0;
}

Count today(const Player& player) {
    engine::Date date = player.clock.date();
    return (date.year * 100 + date.month) * 100 + date.day;
}

Count daysPassed(const Player& player, Count& day) {
    auto calendarDay = [](Count date) {
        using namespace std::chrono;
        return sys_days(year(int(date / 10000)) / int(date / 100 % 100) / int(date % 100));
    };
    Count before = std::exchange(day, today(player));
    if (day == before) return 0;
    return before ? std::max<Count>(1, (calendarDay(day) - calendarDay(before)).count()) : 1;
}

static void resetDay(Player& player) {
    Progress& progress = Progress::of(player);
    Count allowed = purchasesAllowed(player, 11);
    for (auto& scene : progress.normal)
        for (FubenPoint& point : scene.Point) point.Times = 0, point.SurPlusTimes = allowed;
    progress.eliteFought = 0;
    for (auto& scene : progress.activity) scene.Times = 0;
    progress.tower.FreeReset = table("globedefine").getDataById("PaTa").number("Para_1", 1);
    player.main.BWTimes = 0;
    player.main.ChatNum = 10;
    player.main.nLuckydrawNum_Sliver = globalParameter("SilverPub", 1);
    player.main.nLuckydrawNum_Gold = globalParameter("GoldPub", 1);
    for (int function = 12; function <= 20; ++function)
        if (Count* left = purchasesLeft(player, function)) *left = purchasesAllowed(player, function);
}

Count untilHour(const Player& player, int hour) {
    Count left = hour * anHour - secondsOfDay(player.clock.date());
    // If clocks change before then, the time left is an hour shorter or longer.
    for (Count change : {Count(0), -anHour, anHour})
        if (player.clock.date(player.clock.now() + left + change).hour == hour % 24) return left + change;
    return left; // the clock skips this hour
}

Count untilTomorrow(const Player& player) { return untilHour(player, 24); }

void beginDay(Player& player) {
    if (dayChanged(player, player.stored<Today>().day)) resetDay(player);
    MainDataRecord& main = player.main;
    main.nCountDown_Sliver = main.nLuckydrawNum_Sliver > 0 ? 0 : untilTomorrow(player);
    main.nCountDown_Gold = main.nLuckydrawNum_Gold > 0 ? 0 : untilTomorrow(player);
}
