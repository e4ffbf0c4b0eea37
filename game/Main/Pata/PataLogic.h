// The tower without a window: who guards a floor and what it brings, the clock of the automatic climb, and
// the price of cutting that short. The server goes by the same rules.
#pragma once

#include <algorithm>
#include <optional>
#include <string_view>
#include <vector>

#include "game/Main/Dungeon/DungeonBaseData.h"
#include "game/Rules/costs.h"
#include "game/serverDB/gains.h"

namespace tower {

/// Floors count from 1. A record that names a higher one has passed them all.
inline constexpr Count topFloor = 100;

// Floors. The servers know each as a point of a scene.

SceneId GetSceneID(Count floor);
PointIndex GetPointIdx(Count floor);
inline campaign::Point pointOf(Count floor) {
    return {campaign::GetSceneIdxById(GetSceneID(floor)), GetPointIdx(floor)};
}

/// What it takes to pass, as markup.
inline std::string_view GetRuleTextByPointID(campaign::Point point) { return campaign::GetPointDesc(point); }
/// Generals before soldiers.
std::vector<campaign::MonsterPreview> GetMonsterList(Count floor);
/// Who stands for the floor: its first general, or else the last of its soldiers.
MonsterId GetMonsterID(Count floor);
/// What passing it brings.
Gains GetRewardTabByPointID(campaign::Point point);
/// The items that are shown as its prizes.
inline std::vector<ItemId> GetCurItemData(Count floor) { return campaign::GetRewardList(pointOf(floor)); }

/// Where the lord stands, or where his automatic climb began.
inline Count floorOf(const TowerRecord& tower) { return std::min(tower.CurrentLayer, tower.MaxLayer); }

/// The free resets of a day.
Count GetPataResetNum();

// The automatic climb.

/// The seconds that it spends on a floor.
Count GetPataMopUpTime();
/// Whether the sweep is offered on a floor; `exclusive`: not on the highest one reached.
bool JudgeSaoDangBtnShow(Count floor, Count top, Count freeResets, bool exclusive);

/// The price of finishing at once, for one floor.
ConsumeId finishPrice();
/// The same beside what the lord has of that currency.
ConsumeItemData GetConsumeData();
/// And for all that are left.
Count GetConsumeMoneyMax(Count floor, Count top);
/// Whether he is asked at all. The floor that he is on is not counted here.
bool MopEndJudge(Count floor, Count top, Count holding);

/// The floor of a climb at a moment, by whole floors' time.
Count CountLayerNum(Count begin, Count now, Count startFloor);

/// The clock of a climb, in the server's seconds. A floor counts as done one second before its time is over,
/// and so does the whole.
struct Climb {
    Count startFloor = 0, BeginTime = 0, EndTime = 0, CurTime = 0;

    /// The one that a record tells of; nothing when none runs.
    static std::optional<Climb> of(const TowerRecord& tower);

    Count floor() const { return CountLayerNum(BeginTime, CurTime + 1, startFloor); }
    bool over() const { return CurTime >= EndTime - 1; }
    Count secondsLeft() const { return EndTime - CurTime; }
    /// This is the second in which a floor is done.
    bool JudgePlayNextLevel() const;

    /// Goes on by the seconds that the game was away. True when the way up to the new floor is to be shown;
    /// otherwise floors are counted silently.
    bool catchUp(Count away);

private:
    Count leftOnFloor() const;
};

} // namespace tower
