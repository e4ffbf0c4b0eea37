// The rules of the tower read the tables in each call. A floor that is missing from the tables has no enemies
// and no reward.
#include "game/Main/Pata/PataLogic.h"

#include <algorithm>

#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"

namespace tower {

static bool isGeneral(const campaign::MonsterPreview& monster) {
    return monster.MonsterType == MonsterType::Genereal;
}

SceneId GetSceneID(Count floor) { return table("pata_copy").getDataById(floor).id<SceneId>("sceneID"); }

PointIndex GetPointIdx(Count floor) {
    return table("pata_copy").getDataById(floor).id<PointIndex>("pointindex");
}

std::vector<campaign::MonsterPreview> GetMonsterList(Count floor) {
    auto monsters = campaign::GetMonsterList(pointOf(floor));
    std::stable_partition(monsters.begin(), monsters.end(), isGeneral);
    return monsters;
}

MonsterId GetMonsterID(Count floor) {
    auto monsters = GetMonsterList(floor);
    if (monsters.empty()) return {};
    return (isGeneral(monsters.front()) ? monsters.front() : monsters.back()).MonsterId;
}

Gains GetRewardTabByPointID(campaign::Point point) {
    return GetRewardTable(table("point").getDataById(campaign::GetPointId(point)).id<RewardId>("RewardID"));
}

Count GetPataResetNum() { return globalParameter("PaTa", 1); }
Count GetPataMopUpTime() { return std::max<Count>(1, globalParameter("PaTa", 2)); }

bool JudgeSaoDangBtnShow(Count floor, Count top, Count freeResets, bool exclusive) {
    return (exclusive ? floor < top : floor <= top) && freeResets >= 0;
}

ConsumeId finishPrice() { return ConsumeId(globalParameter("PaTa", 3)); }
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
