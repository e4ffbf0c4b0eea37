// The rules of the campaign: what a lord may open, fight and sweep, and how far he has come. They answer from
// the records that they are given; the server gives its own.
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

inline constexpr Count mostSweeps = 10;

/// Those of today.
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

    /// 0 to 3; -1 before the first victory.
    Count stars(Point point) const;
    /// A normal point has its own, the elite points share theirs, an activity copy counts as a whole.
    Attempts attempts(Point point) const;
    /// How often more of them may still be bought today.
    Count purchasesLeft(Point point) const;

    /// The first thing that stands in the way: cool-down, attempts, then the point's rule. Nothing for a
    /// point without a rule.
    std::optional<ErrorCode> IsCanFight(Point point) const;
    /// Premise, stamina, level, weekday.
    ErrorCode CheckPointStateByRuleId(RuleId rule) const;
    /// Whether a chapter may be opened; what lies beyond the last one has no rule.
    ErrorCode SceneCanCreate(SceneIndex chapter) const;
    MopupState CheckMopup(Point point, Count count) const;
    bool IsEnoughTiLi(Count stamina) const { return stamina <= lord.tili; }
    bool IsEnoughLv(Count level) const { return level <= lord.level; }
    /// Against its name: true on the days on which the rule keeps a copy shut.
    bool CheckIsOpen(RuleId rule) const;

    /// The frontier: the point to be fought next. While the lord's level keeps a chapter beyond the second
    /// shut, it is that chapter with the last index of the one before.
    Point GetLastSceneIdxAndPointIdx(DungeonsType type) const;
    /// The last point that was won; without an index when there is none.
    Point GetLastSceneIdxAndPointIdxByElite(DungeonsType type) const;

    bool CheckEliteOpen() const;
    bool CheckEliteDunOpen(Point elite) const;
    bool activitiesOpen() const;

    /// "" for a success.
    std::string GetErrorCodeText(ErrorCode code) const;

private:
    bool CheckCD(Point point) const;
    bool CheckPremiseId(PointId premise) const;
    /// The chapters are won as far as this point.
    bool passed(PointId premise) const;
};

/// The rules for the lord who plays, at this moment.
DungeonLogic rulesNow();

std::string_view GetMopupStateText(MopupState state);
/// "一、三、五、日"; "" for every day.
std::string GetOpenRuleStr(Count weekMask);
/// The lord's level from which the activity copies are open.
Count GetOpenActivityRule();
/// Under which more attempts at such copies are sold.
enumVIPFunction attemptsFunction(DungeonsType type);

} // namespace campaign
