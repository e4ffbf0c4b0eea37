// A row of `vipfunction` has up to five steps: VIP levels in rising order, each with the number of purchases
// that it allows. A step with the VIP level -1 is not used.
#include "game/Rules/gate.h"

#include "game/Rules/costs.h"
#include "game/Rules/say.h"
#include "game/serverDB/DataTable.h"

static constexpr TipId opensAtLevel{1643};

std::optional<VIPFunctionInfo> CheckVIPFunction(int function, const MainDataRecord& lord) {
    TableRow row = table("vipfunction").getDataById(function);
    if (function < 1 || function > 63 || !row) return {};
    auto value = [&](const TableColumn& column) { return int(row.number(column, -1)); };
    auto segment = [&](int step) { return value({"Segment#", step}); };
    auto count = [&](int step) { return value({"Para#", step}); };

    VIPFunctionInfo info;
    info.vipLimit = lord.VIP_Limite >> (function - 1) & 1;
    info.level = value("PlayerLv");
    info.vipLevel = segment(1);
    if (value("Type") == 0) return info;

    info.nType = 1;
    info.levelNum = value("LvPara");
    if (value("Type") == 1) {
        if (auto costs = GetConsumeTab(ConsumeId(value("TypePara"))); !costs.empty()) {
            info.ConsumeType = costs[0].ConsumeType;
            info.IconPath = infoOf(costs[0]).picture;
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

bool openFor(int function, const MainDataRecord& lord) {
    auto info = CheckVIPFunction(function, lord);
    return !info || info->vipLimit;
}

bool checkUnlocked(int function, const std::string& name) {
    auto info = CheckVIPFunction(function, *server_mainDB);
    if (!info || info->vipLimit) return true;
    ShowCommonTips(opensAtLevel, {name, info->level});
    return false;
}

TowerGate CheckPataOpen() {
    TableRow floors = table("scence").first("ID", table("pata_copy").getDataById(1).text("sceneID"));
    int level = !floors ? 0 : int(table("scenerule").getDataById(floors.text("RuleID")).number("User_lv"));
    return {level > 0 && server_mainDB->level >= level, level};
}

bool checkTowerOpen() {
    TowerGate gate = CheckPataOpen();
    if (!gate) ShowCommonTips(opensAtLevel, {"通天塔", gate.level});
    return gate.open;
}
