// The campaign in the design tables: its scenes, their points, and the rules of both. Tables identify scenes
// by index, servers by id. Missing rows read as 0, "" or empty; a missing rule forbids nothing.
#pragma once

#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "game/Base/kinds.h"
#include "game/serverDB/dungeon.h"

namespace campaign {

inline constexpr int MAX_MONSTER_COUNT = 5, MAX_REWARDITEM_COUNT = 4, MAXPOINTCOUNT = 15;
inline constexpr int activityDungeons = 4;
inline constexpr Count fullStars = 3;

/// A point of a chapter or of the elite map, or a difficulty of an activity dungeon.
struct Point {
    SceneIndex scene;
    PointIndex index;
    bool operator==(const Point&) const = default;
};

/// The conditions for opening a scene, or for fighting at a point.
struct SceneRule {
    PointId PremiseID; ///< the point that has to be won first
    Count Times = -1;  ///< attempts per day at a normal point; -1: unlimited
    bool Only = false; ///< whether the point can be won only once
    ::ConsumeId ConsumeID;
    Count User_lv = 0;
    Count Week = 0; ///< mask of the weekdays on which the scene or point is open (game/Rules/weekdays.h)
};
SceneRule ruleOf(RuleId rule);
/// The stamina that a fight under this rule costs.
Count GetNeedTiLi(RuleId rule);

// Scenes. The chapters of the normal campaign have the indices 1 to n.

SceneId GetSceneId(SceneIndex scene);
SceneIndex GetSceneIdxById(SceneId scene);
DungeonsType GetSceneType(SceneIndex scene);
int GetSceneCount(DungeonsType type);
RuleId GetSceneRuleId(SceneIndex scene);
std::string_view GetMapName(SceneIndex scene);
std::string_view GetMapImage(SceneIndex chapter);
int GetPointCount(SceneIndex scene);

/// The scene of an activity dungeon. `number` counts from 1.
SceneIndex activityDungeon(int number);
/// The attempts per day at each activity dungeon.
Count GetActivityTimes();

// Points.

PointId GetPointId(Point point);
Point GetSceneIdxAndPointIdxByPointId(PointId point);
RuleId GetPointRuleId(Point point);
std::string_view GetPointName(Point point);
std::string_view GetPointDesc(Point point);
/// Whether a point is the last of its scene, where the boss is.
bool CheckPointIsBoss(Point point);

/// The size and the position of a point on its chapter's map.
PointType GetPointType(Point point);
engine::Vec MakePointPos(Point point);

/// The items shown as rewards in a point's dialog: at most four, all different. A fight can bring others.
std::vector<ItemId> GetRewardList(Point point);

struct MonsterPreview {
    ::MonsterId MonsterId;
    ::MonsterType MonsterType = ::MonsterType::Solider;
    std::string_view Military;
    std::int64_t resID = 0; ///< the figure: a row of `AnimationData`
};
/// The enemies shown in a point's dialog: at most five, soldiers first, the boss last.
std::vector<MonsterPreview> GetMonsterList(Point point);

} // namespace campaign
