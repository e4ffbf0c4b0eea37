// A piece's record has two entries for the attributes that the piece always has, then three for those that
// reforging adds; some may be empty. The piece's row in `equipt` names the attributes in the same order.
#include "game/Main/Equip/EquipXilianLogic.h"

#include <algorithm>

#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Rules/gate.h"
#include "game/Rules/say.h"

namespace equipment {

constexpr const char *planKey = "n_xl_type", *timesKey = "n_xl_time", *dayKey = "day_now",
                     *agreedKey = "confirm";
constexpr std::array limitsRiseAt{40, 60, 80};

std::vector<XilianLine> xilianLines(Piece piece) {
    std::vector<Count> attributes = piece.row.numbersAcross("BaseAttitude_#");
    std::size_t own = attributes.size();
    for (Count attribute : piece.row.numbersAcross("XiLAttitude_#")) attributes.push_back(attribute);

    int level = GetCurLvByGird(piece);
    auto band = 1 + std::ranges::count_if(limitsRiseAt, [level](int from) { return level >= from; });
    std::vector<XilianLine> lines;
    for (std::size_t i = 0; i < std::min(attributes.size(), piece.record.attributes.size()); ++i) {
        const EquipAttribute& kept = piece.record.attributes[i];
        if (kept.Type < 0 || attributes[i] < 0) continue;
        Count limit = table("xilianattribute").getDataById(attributes[i]).number({"MaxAtti_#", band});
        lines.push_back(
            {i, attributes[i], kept.Type, Bonus(attributes[i], level), i < own, kept.Add_Value, limit});
    }
    return lines;
}

std::vector<XilianLine> GetDataByXLInfo(Piece piece) {
    std::vector<XilianLine> lines = xilianLines(piece);
    if (piece.record.xilianTimes == 0) std::erase_if(lines, [](const XilianLine& line) { return !line.own; });
    return lines;
}

std::optional<std::vector<double>> GetListVauledByGird(Piece piece) {
    std::vector<double> changes;
    for (const EquipAttribute& line : piece.record.attributes) changes.push_back(line.Add_Valued);
    if (std::ranges::count(changes, 0) == std::ssize(changes)) return {};
    return changes;
}

ConsumeId GetXLConsumeID(int plan) {
    return table("xilian").getDataById(plan).id<ConsumeId>("XiL_ConsumeID");
}

Costs GetXLExpendTableByXLID(Grid grid, int plan) {
    return costsOf(grid, GetXLConsumeID(plan), GetCurLvByGird(grid));
}

const XilianPlan& GetPlanType() {
    for (const XilianPlan& plan : xilianPlans)
        if (plan.id == clientStore().integer(planKey) && (!plan.gate || openFor(*plan.gate, *server_mainDB)))
            return plan;
    return xilianPlans.front();
}

int GetXLTimes() {
    auto found = std::ranges::find(xilianTimes, clientStore().integer(timesKey));
    return found == xilianTimes.end() ? xilianTimes.front() : *found;
}

void choosePlan(int plan) { clientStore().set(planKey, plan); }
void chooseTimes(int times) { clientStore().set(timesKey, times); }

bool CheckBCanXilian(Grid grid) {
    if (!affordable(GetXLExpendTableByXLID(grid, GetPlanType().id), GetXLTimes()))
        createTimeLayer("消耗物品不足");
    else if (GetCurLvByGird(grid) < 1)
        createTimeLayer("主公，没强化过的装备不可以洗练哦！");
    else if (std::ranges::all_of(xilianLines(grid), &XilianLine::BLimitMax))
        createTimeLayer("洗炼属性已达到最大");
    else
        return true;
    return false;
}

bool CheckFirstXL() {
    bool first = clientStore().integer(dayKey) != GetCurDate().day;
    clientStore().set(dayKey, GetCurDate().day);
    return first || clientStore().integer(agreedKey) == 0;
}

void agreeToDiscard() {
    clientStore().set(dayKey, GetCurDate().day);
    clientStore().set(agreedKey, 1);
}

} // namespace equipment
