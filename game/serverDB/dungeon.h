// How far the lord has come: campaign, elite and activity copies, and the tower.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/gains.h"

/// The copy types, as the servers number them.
enum class DungeonsType { Normal = 1, Elite = 2, Activity = 3, PK = 4, ClimbingTower = 5 };

struct FubenPoint {
    Count Stars = -1;       ///< 0 to 3, -1 before the first victory
    Count CD = 0;           ///< server time until which it cools down
    Count Times = 0;        ///< attempts used
    Count SurPlusTimes = 0; ///< times that more attempts may still be bought
};
template <>
inline constexpr auto wire<FubenPoint> =
    std::tuple{&FubenPoint::Stars, &FubenPoint::CD, &FubenPoint::Times, &FubenPoint::SurPlusTimes};

struct FubenSceneRecord {
    SceneId SceneID;
    Count Times = 0;               ///< attempts used on an activity copy, which counts them as a whole
    std::vector<FubenPoint> Point; ///< points 1 to n
};
template <>
inline constexpr auto wire<FubenSceneRecord> =
    std::tuple{&FubenSceneRecord::SceneID, &FubenSceneRecord::Point};

/// How the scene of an activity copy travels.
struct ActivityScene : FubenSceneRecord {};
template <>
inline constexpr auto wire<ActivityScene> =
    std::tuple{&ActivityScene::SceneID, &ActivityScene::Times, &ActivityScene::Point};

using FubenScenes = std::vector<FubenSceneRecord>;

/// The tower. Times are server times in seconds.
struct TowerRecord {
    Count MaxLayer = 0;
    Count CurrentLayer = 0;
    Count SaoDangCurTime = 0;
    Count SaoDangBeginTime = 0; ///< of the automatic climb; 0 while none runs
    Count SaoDangEndTime = 0;
    Count FreeReset = 0;
    FubenScenes floors; ///< a scene a section, a point a floor
};
template <>
inline constexpr auto wire<TowerRecord> = std::tuple{
    &TowerRecord::MaxLayer,
    &TowerRecord::CurrentLayer,
    &TowerRecord::SaoDangCurTime,
    &TowerRecord::SaoDangBeginTime,
    &TowerRecord::SaoDangEndTime,
    &TowerRecord::FreeReset,
    nullptr,
    &TowerRecord::floors};

struct Fuben {
    std::map<DungeonsType, FubenScenes> campaign; ///< normal, elite and activity, each in the server's order
    Count EliteFightedTimes = 0;                  ///< attempts used on all elite points together
    std::optional<TowerRecord> tower;

    /// The scenes of a copy type; none before the server told them.
    const FubenScenes& GetCopyTableByType(DungeonsType type) const;

    // What is asked of a point answers -1 when there is none, and nothing before the server told of any.
    std::optional<Count> GetPointStars(DungeonsType type, SceneId scene, PointIndex point) const;
    std::optional<Count> GetPointCD(DungeonsType type, SceneId scene, PointIndex point) const;
    /// The attempts used; of an activity copy as a whole, whatever the point.
    std::optional<Count> GetPointLeftTimes(DungeonsType type, SceneId scene, PointIndex point = {}) const;
    std::optional<Count> GetNormalFubenCanBuySurPlusTimes(SceneId scene, PointIndex point) const;

    /// The scene at a place from 1.
    SceneId GetSceneIdByKey(DungeonsType type, std::size_t place) const;
    /// The first point of an activity copy; none when the server did not tell of this copy.
    PointIndex GetActivityIdxBySceneId(SceneId scene) const;

    /// Corrects the attempts used, once more were bought.
    void SetPointLeftTimes(DungeonsType type, SceneId scene, PointIndex point, Count used);
    void UpdateNormalPointData(SceneId scene, PointIndex point, const FubenPoint& fresh);
};

/// A battle of a sweep as it travels: its reward, and what each enemy dropped.
struct SweptBattle {
    Gains reward;
    std::vector<std::vector<ItemAmount>> drops;

    /// All that it brought, a line an item.
    Gains total() const;
};
template <>
inline constexpr auto wire<SweptBattle> = std::tuple{&SweptBattle::reward, &SweptBattle::drops};

extern ServerCache<Fuben> server_fubenDB;
/// What each battle of the last sweep brought.
extern ServerCache<std::vector<Gains>> server_MopupDB;
