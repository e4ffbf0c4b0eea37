// What the design tables say of the campaign: its scenes, their points, and the rules of both. Tables know a
// scene by its index, servers by its id. What is not there reads as nothing.
#pragma once

#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "game/Base/kinds.h"
#include "game/serverDB/dungeon.h"

namespace campaign {

inline constexpr int MAX_MONSTER_COUNT = 5, MAX_REWARDITEM_COUNT = 4, MAXPOINTCOUNT = 15;
inline constexpr int ACTIVITY_COPIES = 4;
inline constexpr Count fullStars = 3;

/// A point of a chapter, of the elite map, or a difficulty of an activity copy.
struct Point {
    SceneIndex scene;
    PointIndex index;
    bool operator==(const Point&) const = default;
};

/// What a scene asks before it opens, or a point before it is fought.
struct SceneRule {
    PointId PremiseID; ///< has to be won first
    Count Times = -1;  ///< attempts a day at a normal point; unlimited below 0
    bool Only = false; ///< it can be won once
    ::ConsumeId ConsumeID;
    Count User_lv = 0;
    Count Week = 0; ///< the days on which it is open (game/Rules/weekdays.h)
};
SceneRule ruleOf(RuleId rule);
/// The stamina that a fight under this rule takes.
Count GetNeedTiLi(RuleId rule);

// Scenes. The normal ones are the chapters, from index 1 in their order.

SceneId GetSceneId(SceneIndex scene);
SceneIndex GetSceneIdxById(SceneId scene);
DungeonsType GetSceneType(SceneIndex scene);
int GetSceneCount(DungeonsType type);
RuleId GetSceneRuleId(SceneIndex scene);
std::string_view GetMapName(SceneIndex scene);
std::string_view GetMapImage(SceneIndex chapter);
int GetPointCount(SceneIndex scene);

/// The scene of an activity copy, from 1; and the attempts that each allows a day.
SceneIndex activityCopy(int number);
Count GetActivityTimes();

// Points.

PointId GetPointId(Point point);
Point GetSceneIdxAndPointIdxByPointId(PointId point);
RuleId GetPointRuleId(Point point);
std::string_view GetPointName(Point point);
std::string_view GetPointDesc(Point point);
/// It is the last of its scene.
bool CheckPointIsBoss(Point point);

/// How large it is on its chapter's map, and where it lies there.
PointType GetPointType(Point point);
engine::Vec MakePointPos(Point point);

/// What it may bring, each thing once.
std::vector<ItemId> GetRewardList(Point point);

struct MonsterPreview {
    ::MonsterId MonsterId;
    ::MonsterType MonsterType = ::MonsterType::Solider;
    std::string_view Military;
    std::int64_t resID = 0; ///< his figure: a row of `AnimationData`
};
/// Who waits there: soldiers first, the boss last.
std::vector<MonsterPreview> GetMonsterList(Point point);

} // namespace campaign
