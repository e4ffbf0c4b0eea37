// The tower without a window: who guards a floor and what it brings, the clock of the automatic climb, and
// the price of cutting that short. The server goes by the same rules.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "game/Rules/costs.h"
#include "game/serverDB/dungeon.h"

namespace tower {

/// Floors count from 1. A record that names a higher one has passed them all.
inline constexpr Count topFloor = 100;
inline constexpr int MAX_MONSTER_COUNT = 5, MAX_REWARDITEM_COUNT = 4;

// Floors. The servers know each as a point of a scene.

SceneId GetSceneID(Count floor);
PointIndex GetPointIdx(Count floor);
PointId GetPointIdxBySceneId(SceneId scene, PointIndex point);
inline PointId pointOf(Count floor) { return GetPointIdxBySceneId(GetSceneID(floor), GetPointIdx(floor)); }

/// What it takes to pass, as markup.
std::string_view GetRuleTextByPointID(PointId point);
/// Generals before soldiers.
std::vector<MonsterId> GetMonsterList(PointId point);
/// Who stands for the floor: its first general, or else the last of its soldiers.
MonsterId GetMonsterID(Count floor);
std::vector<CoinAmount> GetRewardCoinData(PointId point);
/// The items that are shown as its prizes.
std::vector<ItemId> GetCurItemData(Count floor);

/// Where the lord stands, or where his automatic climb began.
inline Count floorOf(const TowerRecord& tower) { return std::min(tower.CurrentLayer, tower.MaxLayer); }

/// The free resets of a day.
Count GetPataResetNum();

// The automatic climb.

/// The seconds that it spends on a floor.
Count GetPataMopUpTime();
/// Whether the sweep is offered on a floor; `exclusive`: not on the highest one reached.
bool JudgeSaoDangBtnShow(Count floor, Count top, Count freeResets, bool exclusive);

/// What finishing at once takes for one floor, beside what the lord has of that currency.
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
