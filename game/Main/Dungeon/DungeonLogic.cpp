// The progress comes from a server, so it may not match the tables: scenes that are missing from the tables
// are skipped, and points that are missing from the progress count as never fought.
#include "game/Main/Dungeon/DungeonLogic.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Main/Dungeon/EliteDungeonData.h"
#include "game/Rules/weekdays.h"

namespace campaign {

namespace {

constexpr SceneIndex secondChapter{2};

struct Reach {
    Point won{firstChapter, {}};
    bool moreScenes = false; ///< whether the progress lists further scenes after the scene of `won`
};

Reach reachOf(const Fuben& progress, DungeonsType type) {
    std::optional<Reach> reach;
    for (const FubenSceneRecord& record : progress.GetCopyTableByType(type)) {
        SceneIndex scene = GetSceneIdxById(record.SceneID);
        if (GetSceneType(scene) != type) continue;
        if (reach)
            reach->moreScenes = true;
        else
            reach = Reach{{scene, {}}};
        for (int index = 1; index <= GetPointCount(scene); ++index)
            if (nthOrEmpty(record.Point, index).Stars >= 0) reach = Reach{{scene, PointIndex(index)}};
    }
    return reach.value_or(Reach());
}

} // namespace

DungeonLogic rulesNow() { return {*server_fubenDB, *server_mainDB, GetCurTime(), GetCurDate().weekday}; }

// Points.

Count DungeonLogic::stars(Point point) const {
    auto stars = progress.GetPointStars(GetSceneType(point.scene), GetSceneId(point.scene), point.index);
    return std::clamp<Count>(stars.value_or(-1), -1, fullStars);
}

Attempts DungeonLogic::attempts(Point point) const {
    DungeonsType type = GetSceneType(point.scene);
    if (type == DungeonsType::Elite) return {GetEliteTimes(), std::max<Count>(progress.EliteFightedTimes, 0)};
    Count used = progress.GetPointLeftTimes(type, GetSceneId(point.scene), point.index).value_or(0);
    Count all = type == DungeonsType::Activity ? GetActivityTimes() : ruleOf(GetPointRuleId(point)).Times;
    return {all, std::max<Count>(used, 0)};
}

Count DungeonLogic::purchasesLeft(Point point) const {
    switch (GetSceneType(point.scene)) {
        case DungeonsType::Elite: return lord.VipFuben;
        case DungeonsType::Activity: return lord.VipActivity;
        default:
            return progress.GetNormalFubenCanBuySurPlusTimes(GetSceneId(point.scene), point.index)
                .value_or(0);
    }
}

bool DungeonLogic::CheckCD(Point point) const {
    auto end = progress.GetPointCD(GetSceneType(point.scene), GetSceneId(point.scene), point.index);
    return end && *end < now;
}

bool DungeonLogic::CheckPremiseId(PointId premise) const {
    return !premise || stars(GetSceneIdxAndPointIdxByPointId(premise)) >= 0;
}

bool DungeonLogic::CheckIsOpen(RuleId rule) const { return !CheckOpenWeekDay(ruleOf(rule).Week, weekday); }

std::optional<ErrorCode> DungeonLogic::IsCanFight(Point point) const {
    if (!CheckCD(point)) return ErrorCode::CoolDown;
    RuleId rule = GetPointRuleId(point);
    if (!rule) return {};
    return attempts(point).IsEnoughTimes() ? CheckPointStateByRuleId(rule) : ErrorCode::NotEnoughTimes;
}

ErrorCode DungeonLogic::CheckPointStateByRuleId(RuleId id) const {
    SceneRule rule = ruleOf(id);
    if (!CheckPremiseId(rule.PremiseID)) return ErrorCode::PremiseError;
    if (!IsEnoughTiLi(GetNeedTiLi(id))) return ErrorCode::NotEnoughTiLi;
    if (!IsEnoughLv(rule.User_lv)) return ErrorCode::NotEnoughLv;
    return CheckIsOpen(id) ? ErrorCode::WrongWeekDay : ErrorCode::Success;
}

MopupState DungeonLogic::CheckMopup(Point point, Count count) const {
    bool received = !progress.GetCopyTableByType(GetSceneType(point.scene)).empty();
    if (received && stars(point) < fullStars) return MopupState::Not3Stars;
    return IsEnoughTiLi(GetNeedTiLi(GetPointRuleId(point)) * count)
               ? MopupState::OK
               : MopupState::NotEnoughTiLi;
}

// Progress.

ErrorCode DungeonLogic::SceneCanCreate(SceneIndex chapter) const {
    RuleId rule = GetSceneRuleId(chapter);
    bool ruled = rule && chapter.value <= GetSceneCount(DungeonsType::Normal);
    return ruled ? CheckPointStateByRuleId(rule) : ErrorCode::Success;
}

Point DungeonLogic::GetLastSceneIdxAndPointIdxByElite(DungeonsType type) const {
    return reachOf(progress, type).won;
}

Point DungeonLogic::GetLastSceneIdxAndPointIdx(DungeonsType type) const {
    auto [won, moreScenes] = reachOf(progress, type);
    if (!CheckPointIsBoss(won)) return {won.scene, PointIndex(won.index.value + 1)};
    SceneIndex next(won.scene.value + 1);
    if (!moreScenes || GetSceneType(next) != type) return won;
    if (IsEnoughLv(ruleOf(GetSceneRuleId(next)).User_lv)) return {next, PointIndex(1)};
    return won.scene == firstChapter ? won : Point{next, won.index};
}

SceneIndex DungeonLogic::nextChapter() const {
    return std::max(GetLastSceneIdxAndPointIdx(DungeonsType::Normal).scene, secondChapter);
}

bool DungeonLogic::passed(PointId premise) const {
    // Point ids increase along the campaign.
    return premise <= GetPointId(GetLastSceneIdxAndPointIdxByElite(DungeonsType::Normal));
}

bool DungeonLogic::CheckEliteOpen() const {
    SceneIndex scene = GetSceneIdxById(progress.GetSceneIdByKey(DungeonsType::Elite, 1));
    SceneRule rule = ruleOf(GetSceneRuleId(scene));
    return scene && passed(rule.PremiseID) && IsEnoughLv(rule.User_lv);
}

bool DungeonLogic::CheckEliteDunOpen(Point elite) const {
    return passed(ruleOf(GetPointRuleId(elite)).PremiseID);
}

Count GetOpenActivityRule() { return ruleOf(GetSceneRuleId(activityDungeon(1))).User_lv; }
bool DungeonLogic::activitiesOpen() const { return IsEnoughLv(GetOpenActivityRule()); }

enumVIPFunction attemptsFunction(DungeonsType type) {
    return type == DungeonsType::Elite      ? eVipFunction_12
           : type == DungeonsType::Activity ? eVipFunction_13
                                            : eVipFunction_11;
}

// Texts.

std::string DungeonLogic::GetErrorCodeText(ErrorCode code) const {
    switch (code) {
        case ErrorCode::NotEnoughLv:
            return fmt::format("主将等级达到{}级开启下一章节", ruleOf(GetSceneRuleId(nextChapter())).User_lv);
        case ErrorCode::NotEnoughTiLi: return "体力不足！";
        case ErrorCode::NotEnoughTimes: return "次数不足！";
        case ErrorCode::NotEnoughFamilyLv: return "家族等级不足！";
        case ErrorCode::WrongWeekDay: return "今天不开放！";
        case ErrorCode::PremiseError: return "前置未通关！";
        case ErrorCode::CoolDown: return "冷却时间未到！";
        default: return "";
    }
}

std::string_view GetMopupStateText(MopupState state) {
    return state == MopupState::NotEnoughTiLi ? "体力不足！"
           : state == MopupState::Not3Stars   ? "未3星通关！"
                                              : "";
}

std::string GetOpenRuleStr(Count weekMask) {
    constexpr std::array names{"一", "二", "三", "四", "五", "六", "日"};
    std::string days;
    if (weekMask == AllOpen) return days;
    for (int day = 1; day <= std::ssize(names); ++day)
        if (CheckOpenWeekDay(weekMask, day)) days.append(days.empty() ? "" : "、").append(names[day - 1]);
    return days;
}

} // namespace campaign
