// The steps of a row are VIP levels in rising order, with the count for each; -1 stands for no step.
#include "game/Rules/gate.h"

#include "game/Base/prompts.h"
#include "game/Rules/costs.h"
#include "game/serverDB/DataTable.h"

std::optional<VIPFunctionInfo> CheckVIPFunction(int function, const MainDataRecord& lord) {
    const DataTable& functions = table("vipfunction");
    if (function < 1 || function > 63 || !functions.getDataById(function)) return {};
    auto value = [&](const std::string& column) { return int(functions.number(function, column, -1)); };
    auto segment = [&](int step) { return value("Segment" + std::to_string(step)); };
    auto count = [&](int step) { return value("Para" + std::to_string(step)); };

    VIPFunctionInfo info;
    info.vipLimit = lord.VIP_Limite >> (function - 1) & 1;
    info.level = value("PlayerLv");
    info.vipLevel = segment(1);
    if (value("Type") == 0) return info;

    info.nType = 1;
    info.levelNum = value("LvPara");
    if (value("Type") == 1) {
        if (auto costs = GetExpendData(ConsumeId(value("TypePara"))); !costs.empty()) {
            info.ConsumeType = costs[0].ConsumeType;
            info.IconPath = costs[0].IconPath;
            info.NeedNum = costs[0].ItemNeedNum;
            info.name = GetConsumeTypeName(info.ConsumeType);
        }
    }

    constexpr int last = 5;
    int reached = last;
    while (reached > 0 && (segment(reached) == -1 || lord.vip < segment(reached))) --reached;
    int now = std::max(reached, 1), next = std::min(reached + 1, last);
    info.cur_VIP = segment(now);
    info.cur_Num = count(now);
    info.nextVIP = reached == last ? lord.vip : segment(next);
    info.nextNum = count(next);
    info.most_Tap = (reached == last ? info.nextNum : info.nextVIP) > 0;
    return info;
}

bool openFor(int function) {
    auto info = CheckVIPFunction(function);
    return !info || info->vipLimit;
}

bool openOrTold(int function, const std::string& name) {
    auto info = CheckVIPFunction(function);
    if (!info || info->vipLimit) return true;
    say().tip(TipId(1643), {name, std::to_string(info->level)});
    return false;
}

std::optional<int> levelForTower() {
    const DataTable& scenes = table("scence");
    auto floors = scenes.getArrDataByField("ID", table("pata_copy").getFieldByIdAndIndex(1, "sceneID"));
    int level =
        floors.empty()
            ? 0
            : int(table("scenerule").number(scenes.getFieldByIdAndIndex(floors[0], "RuleID"), "User_lv"));
    if (level > 0 && server_mainDB->level >= level) return {};
    return level;
}
