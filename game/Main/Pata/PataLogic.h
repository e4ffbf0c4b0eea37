// The rules of the tower, without UI: a floor's enemies and rewards, the clock of the automatic climb, and
// the price of finishing it at once. The built-in server uses them too.
#pragma once

#include <algorithm>
#include <optional>
#include <string_view>
#include <vector>

#include "game/Main/Dungeon/DungeonBaseData.h"
#include "game/Rules/costs.h"
#include "game/serverDB/gains.h"

namespace tower {

/// Floors count from 1 to `topFloor`. A higher number in a record means that all floors are passed.
inline constexpr Count topFloor = 100;

// Floors. For the servers, each floor is a point of a scene, like the battles of the campaign.

SceneId GetSceneID(Count floor);
PointIndex GetPointIdx(Count floor);
inline campaign::Point pointOf(Count floor) {
    return {campaign::GetSceneIdxById(GetSceneID(floor)), GetPointIdx(floor)};
}

/// The condition for passing a floor, as markup.
inline std::string_view GetRuleTextByPointID(campaign::Point point) { return campaign::GetPointDesc(point); }
/// The enemies of a floor, generals first.
std::vector<campaign::MonsterPreview> GetMonsterList(Count floor);
/// The opponent on a floor: its first general, or its last soldier if it has no general.
MonsterId GetMonsterID(Count floor);
/// The reward for passing a floor.
Gains GetRewardTabByPointID(campaign::Point point);
/// The items that are shown as a floor's prizes.
inline std::vector<ItemId> GetCurItemData(Count floor) { return campaign::GetRewardList(pointOf(floor)); }

/// The lord's floor; during an automatic climb, the floor where it began.
inline Count floorOf(const TowerRecord& tower) { return std::min(tower.CurrentLayer, tower.MaxLayer); }

/// Free resets per day.
Count GetPataResetNum();

// The automatic climb.

/// Seconds that the automatic climb takes per floor.
Count GetPataMopUpTime();
/// Whether the automatic climb is offered on `floor`. `top` is the highest floor reached. If `exclusive` is
/// set, the climb is not offered on `top` itself.
bool JudgeSaoDangBtnShow(Count floor, Count top, Count freeResets, bool exclusive);

/// The price per floor of finishing the automatic climb at once.
ConsumeId finishPrice();
/// The price per floor, with how much the lord has of that currency.
ConsumeItemData GetConsumeData();
/// The price of finishing the climb from `floor` to `top` at once.
Count GetConsumeMoneyMax(Count floor, Count top);
/// Whether `holding` is enough to finish the climb at once. Unlike in GetConsumeMoneyMax(), the lord's
/// current floor is free here.
bool MopEndJudge(Count floor, Count top, Count holding);

/// The floor that a climb has reached at the time `now`.
Count CountLayerNum(Count begin, Count now, Count startFloor);

/// The clock of a climb, in server time. The lord leaves each floor one second before its time is up, and the
/// whole climb ends one second early too.
struct Climb {
    Count startFloor = 0, BeginTime = 0, EndTime = 0, CurTime = 0;

    /// The climb in a record; nullopt if none is running.
    static std::optional<Climb> of(const TowerRecord& tower);

    Count floor() const { return CountLayerNum(BeginTime, CurTime + 1, startFloor); }
    bool over() const { return CurTime >= EndTime - 1; }
    Count secondsLeft() const { return EndTime - CurTime; }
    /// Whether the lord finishes a floor in this second.
    bool JudgePlayNextLevel() const;

    /// Adds the seconds for which the game was in the background. Returns whether the way up to the new floor
    /// should be animated.
    bool catchUp(Count away);

private:
    Count leftOnFloor() const;
};

} // namespace tower
