// How far a lord has come in the campaign and the tower, and what is left of his day.
#pragma once

#include "game/serverDB/dungeon.h"
#include "server/answers.h"

struct Progress {
    static constexpr auto name = "progress";
    FubenScenes normal, elite;
    Count eliteFought = 0;
    std::vector<ActivityScene> activity;
    TowerRecord tower;
    bool followsTable = false; ///< not saved: the next start may bring more scenes and points

    /// The lord's progress. Scenes and points that a new lord or an old save lacks are added.
    static Progress& of(Player& player);
    /// One of its points; both are nothing when there is none.
    std::pair<FubenSceneRecord*, FubenPoint*> find(SceneId scene, PointIndex point);
};
template <>
inline constexpr auto wire<Progress> = std::tuple{
    &Progress::normal, &Progress::elite, &Progress::eliteFought, &Progress::activity, &Progress::tower};

/// The progress of a copy type as the client is told it.
Reply progressReply(Player& player, DungeonsType type);
/// Tells it unasked.
void pushProgress(Player& player, DungeonsType type);

/// Ends an automatic climb whose time is over.
void settleClimb(Player& player);

/// The lord's purchases of a row of `vipfunction` that are left today, or nullptr for what is counted
/// elsewhere.
Count* purchasesLeft(Player& player, int function);
/// Allows more of those that are counted at each point of the campaign.
void allowPointPurchases(Player& player, Count more);
/// How many his VIP level allows a day.
Count purchasesAllowed(const Player& player, int function);
/// The lord's day as a number, such as 20260131, and the seconds until the next one.
Count today(const Player& player);
Count untilTomorrow(const Player& player);
/// Gives the lord all attempts, purchases and free draws of a day back, when a new one has begun.
void beginDay(Player& player);
