// The lord's progress in the campaign and the tower, and the attempts and purchases left today.
#pragma once

#include "game/serverDB/dungeon.h"
#include "server/answers.h"

struct Progress {
    static constexpr auto name = "progress";
    FubenScenes normal, elite;
    Count eliteFought = 0;
    std::vector<ActivityScene> activity;
    TowerRecord tower;
    /// Whether the tables were checked for new scenes and points. Not saved, so that each start checks again.
    bool followsTable = false;

    /// The lord's progress, with all scenes and points of the tables, even if his save is older.
    static Progress& of(Player& player);
    /// A point and its scene. Both are nullptr if they do not exist.
    std::pair<FubenSceneRecord*, FubenPoint*> find(SceneId scene, PointIndex point);
};
template <>
inline constexpr auto wire<Progress> =
    fields<&Progress::normal, &Progress::elite, &Progress::eliteFought, &Progress::activity,
           &Progress::tower>;

/// The reply that describes the lord's progress in a type of dungeon.
Reply progressReply(Player& player, DungeonsType type);
/// Pushes the lord's progress in a type of dungeon to the client.
void pushProgress(Player& player, DungeonsType type);

/// Ends an automatic climb of the tower if its time is up.
void settleClimb(Player& player);

/// The counter of the purchases that the lord has left today; nullptr if there is none. `function`: the kind
/// of purchase, a row of `vipfunction`. Extra attempts at points (row 11) are counted at each point instead.
Count* purchasesLeft(Player& player, int function);
/// Allows `more` additional purchases of extra attempts at each point of the campaign.
void allowPointPurchases(Player& player, Count more);
/// How many purchases per day the lord's VIP level allows or, if it is too low for any, his own level.
/// `function`: the kind of purchase, a row of `vipfunction`. For eVipFunction_18, the number is the harvest
/// of the divine tree in percent instead.
Count purchasesAllowed(const Player& player, int function);
/// The date as a number, such as 20260131.
Count today(const Player& player);
/// Sets `day` to today's date. Returns how many days have passed since the date that it had: 1 if it had none
/// (0), or if the clock was set back.
Count daysPassed(const Player& player, Count& day);
/// Sets `day` to today's date. Returns whether it was another day.
inline bool dayChanged(const Player& player, Count& day) { return daysPassed(player, day) > 0; }
/// Seconds until it is `hour` o'clock, today or, if `hour` is 24 or more, on a later day.
Count untilHour(const Player& player, int hour);
/// Seconds until midnight.
Count untilTomorrow(const Player& player);
/// Once a day, renews the lord's attempts, purchases and free draws. Also updates the seconds until the next
/// free draw.
void beginDay(Player& player);
