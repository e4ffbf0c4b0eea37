// A mission that is missing from the tables has an empty name and, if it is the lord's own, no destination.
#include "game/Main/MissionNormal/MissionNormalData.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Base/templates.h"
#include "game/Main/CountryWar/CountryWarData.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Rules/rewards.h"
#include "game/Rules/things.h"

namespace missions {

namespace {

TableRow ownRow(MissionKind kind, MissionId mission) {
    return (kind == Mission_Daily ? table("dailytask") : table("maintask")).getDataById(mission);
}

} // namespace

Task taskOf(MissionKind kind, MissionId mission) {
    TableRow row =
        table("task").getDataById(isOwn(kind) ? ownRow(kind, mission).number("TaskID") : mission.value);
    Count number = row.number("Condnumber");
    return {row.text("Name"),           fillTemplate(row.text("Text"), {std::to_string(number)}),
            std::max<Count>(1, number), row.id<ImageId>("TaskIcon"),
            row.id<ImageId>("RewIcon"), row.number("CondID2", -1)};
}

Count GetTaskIntergal(MissionId daily) { return table("dailytask").getDataById(daily).number("Point"); }

std::int64_t GetTaskGroupID_MainLine(MissionId main) {
    return table("maintask").getDataById(main).number("GroupID");
}

std::string_view GetMainLineUnlockText(MissionId main) {
    std::string_view text = table("maintask").getDataById(main).text("Text");
    return text == "0" ? "尚未开启" : text;
}

GoTo destinationOf(MissionKind kind, const MissionTaskRecord& mission) {
    if (isOwn(kind)) {
        TableRow row = ownRow(kind, mission.TaskID);
        return {GotoUIType(row.number("Go")), row.number("CondID1"), row.number("CondID2"),
                row.number("CondID3")};
    }
    CityId city = mission.AttackType    ? mission.AttackID
                  : mission.DefenseType ? mission.DefenseID
                                        : defaultCity;
    return {UI_CountryWar, (kind == Mission_CountryWar ? city : defaultCity).value};
}

std::string GetMissionName(MissionKind kind, const MissionTaskRecord& mission, bool aimed) {
    Task task = taskOf(kind, mission.TaskID);
    if (kind == Mission_Corps && task.country != -1) {
        std::string_view country = profile::GetCountry(int(task.country));
        return fmt::format("{}({})", task.Name, country.empty() ? "任意" : country);
    }
    if (!aimed) return std::string(task.Name);

    auto aim = [&](std::string_view deed, int country, CityId city) {
        return fmt::format(
            "{} : {}{}城池{}", task.Name, deed, profile::GetCountry(country), war::GetCityNameByCityID(city));
    };
    if (mission.AttackType) return aim("进攻", mission.AttackType, mission.AttackID);
    if (mission.DefenseType) return aim("防守", mission.DefenseType, mission.DefenseID);
    return fmt::format("{} : ", task.Name);
}

std::vector<RewardSlot> rewardSlots(RewardId reward) {
    std::vector<RewardSlot> slots;
    Gains gains = GetRewardTable(reward);
    for (auto [coin, count] : gains.coins) slots.push_back({infoOf(coin).picture, count});
    for (auto [item, count] : gains.items) slots.push_back({infoOf(item).picture, count});
    return slots;
}

std::string GetCWarMissionReleaseTime(const WorldReleases& releases) {
    const auto& times = releases.SanGuoTask;
    if (!times) return "国家任务尚未发布";
    return fmt::format("每日{}:{}和{}:{}发布国家任务", times->Hour1, times->min1, times->Hour2, times->min2);
}

E_WORLD_MISSION_TASK_TYPE levelUpOf(int country) {
    return country == COUNTRY_TYPE_SHU  ? E_WORLD_TASK_LV_UP_SHU
           : country == COUNTRY_TYPE_WU ? E_WORLD_TASK_LV_UP_WU
                                        : E_WORLD_TASK_LV_UP_WEI;
}

} // namespace missions
