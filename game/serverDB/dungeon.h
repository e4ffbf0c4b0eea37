// The lord's progress in the campaign, the elite and activity dungeons, and the tower.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/gains.h"

/// The types of dungeons, as the servers number them.
enum class DungeonsType { Normal = 1, Elite = 2, Activity = 3, PK = 4, ClimbingTower = 5 };

struct FubenPoint {
    Count Stars = -1;       ///< 0 to 3, -1 before the first victory
    Count CD = 0;           ///< server time at which the point can be fought again
    Count Times = 0;        ///< attempts used
    Count SurPlusTimes = 0; ///< how often the lord can still buy attempts
};
template <>
inline constexpr auto wire<FubenPoint> =
    fields<&FubenPoint::Stars, &FubenPoint::CD, &FubenPoint::Times, &FubenPoint::SurPlusTimes>;

struct FubenSceneRecord {
    SceneId SceneID;
    Count Times = 0;               ///< attempts used; only for activity dungeons, which count them per scene
    std::vector<FubenPoint> Point; ///< points 1 to n
};
template <>
inline constexpr auto wire<FubenSceneRecord> = fields<&FubenSceneRecord::SceneID, &FubenSceneRecord::Point>;

/// The scene of an activity dungeon, as the server sends it.
struct ActivityScene : FubenSceneRecord {};
template <>
inline constexpr auto wire<ActivityScene> =
    fields<&ActivityScene::SceneID, &ActivityScene::Times, &ActivityScene::Point>;

using FubenScenes = std::vector<FubenSceneRecord>;

/// The tower. Times are server times in seconds.
struct TowerRecord {
    Count MaxLayer = 0;
    Count CurrentLayer = 0;
    Count SaoDangCurTime = 0;
    Count SaoDangBeginTime = 0; ///< start of the automatic climb; 0 if none is running
    Count SaoDangEndTime = 0;
    Count FreeReset = 0;
    FubenScenes floors; ///< one scene per section, one point per floor
};
template <>
inline constexpr auto wire<TowerRecord> =
    fields<&TowerRecord::MaxLayer, &TowerRecord::CurrentLayer, &TowerRecord::SaoDangCurTime,
           &TowerRecord::SaoDangBeginTime, &TowerRecord::SaoDangEndTime, &TowerRecord::FreeReset, nullptr,
           &TowerRecord::floors>;

struct Fuben {
    std::map<DungeonsType, FubenScenes> campaign; ///< normal, elite and activity, each in the server's order
    Count EliteFightedTimes = 0;                  ///< attempts used on all elite points together
    std::optional<TowerRecord> tower;

    /// The scenes of a type of dungeon; empty until the server has sent them.
    const FubenScenes& GetCopyTableByType(DungeonsType type) const;

    // These return -1 if there is no such point, and nullopt until the server has sent that type of dungeon.
    std::optional<Count> GetPointStars(DungeonsType type, SceneId scene, PointIndex point) const;
    std::optional<Count> GetPointCD(DungeonsType type, SceneId scene, PointIndex point) const;
    /// The attempts used (not those left, despite the name). Activity dungeons count them per scene and
    /// ignore `point`.
    std::optional<Count> GetPointLeftTimes(DungeonsType type, SceneId scene, PointIndex point = {}) const;
    std::optional<Count> GetNormalFubenCanBuySurPlusTimes(SceneId scene, PointIndex point) const;

    /// The scene at an index, from 1.
    SceneId GetSceneIdByKey(DungeonsType type, std::size_t index) const;
    /// The first point of an activity dungeon; 0 if the server has not sent that dungeon.
    PointIndex GetActivityIdxBySceneId(SceneId scene) const;

    /// Sets the number of attempts used. To be called after the lord has bought more attempts.
    void SetPointLeftTimes(DungeonsType type, SceneId scene, PointIndex point, Count used);
    void UpdateNormalPointData(SceneId scene, PointIndex point, const FubenPoint& fresh);
};

/// One battle of a sweep, as the server sends it: the reward, and what each enemy dropped.
struct SweptBattle {
    Gains reward;
    std::vector<std::vector<ItemAmount>> drops;

    /// The reward plus the first drop of each enemy. Amounts of the same item are added up.
    Gains total() const;
};
template <>
inline constexpr auto wire<SweptBattle> = fields<&SweptBattle::reward, &SweptBattle::drops>;

extern ServerCache<Fuben> server_fubenDB;
/// The reward and drops of each battle in the last sweep.
extern ServerCache<std::vector<Gains>> server_MopupDB;
