// The rules of the campaign: what a lord may open, fight and sweep, and how far he has come. They use the
// records that they are given, so the built-in server can apply them to its own records.
//
//     if (rulesNow().IsCanFight(point) == ErrorCode::Success) …
#pragma once

#include <optional>
#include <string>

#include "game/Main/Dungeon/DungeonBaseData.h"
#include "game/serverDB/lord.h"

namespace campaign {

enum class ErrorCode {
    Success,
    NotEnoughLv,
    NotEnoughTiLi,
    NotEnoughTimes,
    NotEnoughFamilyLv,
    WrongWeekDay,
    PremiseError,
    CoolDown,
};
enum class MopupState { OK, NotEnoughTiLi, Not3Stars };
enum OpenWeekMask { AllOpen = 127, SingleOpen = 85, DoubleOpen = 106 };

inline constexpr SceneIndex firstChapter{1};
inline constexpr Count mostSweeps = 10;

/// Attempts per day, and how many of them are used today. `all` is -1 if they are unlimited.
struct Attempts {
    Count all = -1, used = 0;

    bool limited() const { return all >= 0; }
    Count left() const { return used < all ? all - used : 0; }
    bool IsEnoughTimes(Count count = 1) const { return !limited() || left() >= count; }
};

struct DungeonLogic {
    const Fuben& progress;
    const MainDataRecord& lord;
    Count now = 0;   ///< the server's time
    int weekday = 1; ///< 1 Monday to 7 Sunday

    /// The stars won at a point, 0 to 3; -1 before the first victory.
    Count stars(Point point) const;
    /// Each normal point has its own attempts. All difficulties of an activity dungeon share theirs, and so
    /// do all elite points.
    Attempts attempts(Point point) const;
    /// How often the lord can still buy more attempts today.
    Count purchasesLeft(Point point) const;

    /// The first reason why the point cannot be fought, in this order: cool-down, attempts, the conditions of
    /// CheckPointStateByRuleId(). Success if it can be fought; nullopt if the point has no rule.
    std::optional<ErrorCode> IsCanFight(Point point) const;
    /// Returns the first condition that is not met, in this order: the point that has to be won first,
    /// stamina, level, weekday.
    ErrorCode CheckPointStateByRuleId(RuleId rule) const;
    /// Whether a chapter can be opened. Success for numbers beyond the last chapter.
    ErrorCode SceneCanCreate(SceneIndex chapter) const;
    MopupState CheckMopup(Point point, Count count) const;
    bool IsEnoughTiLi(Count stamina) const { return stamina <= lord.tili; }
    bool IsEnoughLv(Count level) const { return level <= lord.level; }
    /// Despite its name, true if the rule keeps a dungeon closed today.
    bool CheckIsOpen(RuleId rule) const;

    /// The next point to fight, or the last point won if there is none. If the lord's level is too low for
    /// the next chapter, the result is not a real point: it combines the locked chapter with the index of the
    /// last point won. Chapter 2 is an exception: while it is locked, the result is the last point won.
    Point GetLastSceneIdxAndPointIdx(DungeonsType type) const;
    /// The chapter with the next point to fight, even if that chapter is still locked; at least chapter 2.
    SceneIndex nextChapter() const;
    /// The last point won; its index is 0 if there is none.
    Point GetLastSceneIdxAndPointIdxByElite(DungeonsType type) const;

    bool CheckEliteOpen() const;
    bool CheckEliteDunOpen(Point elite) const;
    bool activitiesOpen() const;

    /// The message for the player; "" for Success.
    std::string GetErrorCodeText(ErrorCode code) const;

private:
    bool CheckCD(Point point) const;
    bool CheckPremiseId(PointId premise) const;
    /// Whether the lord has won this point of the normal campaign, and thus all points before it.
    bool passed(PointId premise) const;
};

/// The rules for the current player, at this moment.
DungeonLogic rulesNow();

std::string_view GetMopupStateText(MopupState state);
/// The weekdays in a mask: "一、三、五、日"; "" for every day.
std::string GetOpenRuleStr(Count weekMask);
/// The lord's level that unlocks the activity dungeons.
Count GetOpenActivityRule();
/// The VIP function that sells more attempts at dungeons of this type.
enumVIPFunction attemptsFunction(DungeonsType type);

} // namespace campaign
