// Every answer is read from the tables anew; a floor that they do not know is empty.
#include "game/Main/Pata/PataLogic.h"

#include <algorithm>

#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"

namespace tower {

static bool isGeneral(MonsterId monster) {
    return table("monst").getDataById(monster).id<MonsterType>("Type") == MonsterType::Genereal;
}

SceneId GetSceneID(Count floor) { return table("pata_copy").getDataById(floor).id<SceneId>("sceneID"); }

PointIndex GetPointIdx(Count floor) {
    return table("pata_copy").getDataById(floor).id<PointIndex>("pointindex");
}

PointId GetPointIdxBySceneId(SceneId scene, PointIndex point) {
    return point ? table("scence").first("ID", scene).id<PointId>({"ID_#", point.value}) : PointId();
}

std::string_view GetRuleTextByPointID(PointId point) {
    return table("nor_copydata").getDataById(point).text("point_des");
}

std::vector<MonsterId> GetMonsterList(PointId point) {
    std::vector<MonsterId> monsters;
    for (int position = 1; position <= MAX_MONSTER_COUNT; ++position) {
        std::string_view column = table("nor_copydata").getDataById(point).text({"point_pos_#", position});
        if (!table("point").has(column)) return {};
        if (auto monster = table("point").getDataById(point).id<MonsterId>(column))
            monsters.push_back(monster);
    }
    std::stable_partition(monsters.begin(), monsters.end(), isGeneral);
    return monsters;
}

MonsterId GetMonsterID(Count floor) {
    std::vector<MonsterId> monsters = GetMonsterList(pointOf(floor));
    if (monsters.empty()) return {};
    return isGeneral(monsters.front()) ? monsters.front() : monsters.back();
}

std::vector<CoinAmount> GetRewardCoinData(PointId point) {
    return GetRewardTable(table("point").getDataById(point).id<RewardId>("RewardID")).coins;
}

std::vector<ItemId> GetCurItemData(Count floor) {
    TableRow row = table("nor_copydata").getDataById(pointOf(floor));
    std::vector<ItemId> items;
    for (int i = 1; i <= MAX_REWARDITEM_COUNT; ++i)
        if (auto item = row.id<ItemId>({"point_item#", i})) items.push_back(item);
    return items;
}

Count GetPataResetNum() { return setting("PaTa", 1); }
Count GetPataMopUpTime() { return std::max<Count>(1, setting("PaTa", 2)); }

bool JudgeSaoDangBtnShow(Count floor, Count top, Count freeResets, bool exclusive) {
    return (exclusive ? floor < top : floor <= top) && freeResets >= 0;
}

static ConsumeId finishPrice() { return ConsumeId(setting("PaTa", 3)); }
static Count GetConsumeNum() { return table("consume").getDataById(finishPrice()).number("Type_1_para_A"); }

ConsumeItemData GetConsumeData() {
    auto costs = GetExpendData(finishPrice());
    return costs.empty() ? ConsumeItemData{} : costs.front();
}

Count GetConsumeMoneyMax(Count floor, Count top) {
    return std::max<Count>(0, (top - floor) * GetConsumeNum());
}

bool MopEndJudge(Count floor, Count top, Count holding) {
    return holding >= GetConsumeMoneyMax(floor + 1, top);
}

Count CountLayerNum(Count begin, Count now, Count startFloor) {
    return startFloor + (now - begin) / GetPataMopUpTime();
}

std::optional<Climb> Climb::of(const TowerRecord& tower) {
    if (tower.SaoDangBeginTime <= 0 || tower.SaoDangCurTime >= tower.SaoDangEndTime) return {};
    return Climb{floorOf(tower), tower.SaoDangBeginTime, tower.SaoDangEndTime,
                 std::max(tower.SaoDangCurTime, tower.SaoDangBeginTime)};
}

Count Climb::leftOnFloor() const { return GetPataMopUpTime() - (CurTime - BeginTime) % GetPataMopUpTime(); }

bool Climb::JudgePlayNextLevel() const { return CurTime < EndTime && leftOnFloor() <= 1; }

bool Climb::catchUp(Count away) {
    if (away <= 0) return false;
    Count floorTime = GetPataMopUpTime(), before = floor();
    bool crossed = away >= floorTime && leftOnFloor() <= away % floorTime;
    CurTime += std::min(away, secondsLeft());
    return !over() && floor() > before && (crossed || JudgePlayNextLevel());
}

} // namespace tower
