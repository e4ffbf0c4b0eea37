// Durations count a month as 30 days and a year as 12 such months.
#include "game/Base/times.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include <fmt/format.h>

namespace {

constexpr Count minute = 60, hour = 60 * minute, day = 24 * hour, month = 30 * day, year = 12 * month;

std::string threeUnits(fmt::format_string<Count, Count, Count> form, Count seconds) {
    seconds = std::max<Count>(0, seconds);
    return fmt::format(form, seconds / hour, seconds % hour / minute, seconds % minute);
}

Count dayNumber(const engine::Date& date) {
    return std::chrono::sys_days(std::chrono::year(date.year) / date.month / date.day)
        .time_since_epoch()
        .count();
}

} // namespace

std::string GetTimeString(Count seconds) { return threeUnits("{:02}:{:02}:{:02}", seconds); }

std::string minutesAndSeconds(Count seconds, std::string_view between) {
    seconds = std::max<Count>(0, seconds);
    return fmt::format("{:02}{}{:02}", seconds / minute, between, seconds % minute);
}

std::string roughTime(Count seconds, bool roundsUp) {
    seconds = std::max<Count>(0, seconds);
    if (seconds >= day) return fmt::format("{}天{}小时", seconds / day, seconds % day / hour);
    Count minutes = seconds % hour / minute + (roundsUp && seconds % minute > 0);
    if (seconds >= hour) return fmt::format("{}小时{}分", seconds / hour, minutes);
    return fmt::format("{}分", minutes);
}

std::string GetHoursByScends(Count seconds) {
    if (seconds <= minute) return fmt::format("{}秒前", std::max<Count>(0, seconds));
    constexpr std::pair<Count, const char*> units[] = {
        {year, "年前"}, {month, "月前"}, {day, "天前"}, {hour, "小时前"}};
    for (auto [unit, word] : units)
        if (seconds >= unit) return fmt::format("{}{}", seconds / unit, word);
    return fmt::format("{}分钟前", seconds / minute);
}

std::string timeOfDay(const engine::Date& date) { return fmt::format("{}:{:02}", date.hour, date.minute); }

std::string lastSeen(const engine::Date& then, const engine::Date& today) {
    Count days = dayNumber(today) - dayNumber(then);
    if (days > month / day) return "一个月前";
    if (days > 0) return fmt::format("{}天前", days);
    return "今日" + timeOfDay(days == 0 ? then : today);
}
