// Texts for durations and times of day. A negative duration counts as 0.
#pragma once

#include <string>
#include <string_view>

#include "engine/clock.h"
#include "game/Base/ids.h"

inline constexpr Count aMinute = 60, anHour = 60 * aMinute, aDay = 24 * anHour; ///< in seconds

/// Converts seconds to days, rounded up.
inline Count daysRoundedUp(Count seconds) { return seconds > 0 ? (seconds - 1) / aDay + 1 : 0; }

/// A duration as "01:02:05"; there may be more than 24 hours.
std::string GetTimeString(Count seconds);
/// A duration as "02:05"; there may be more than 60 minutes.
std::string minutesAndSeconds(Count seconds, std::string_view between = ":");
/// A duration in its two largest units: "1天3小时", "3小时20分", "20分". `roundsUp` rounds the minutes up.
std::string roughTime(Count seconds, bool roundsUp = false);
/// How long ago: "60秒前", "59分钟前", "1小时前", "1天前", "1月前", "1年前".
std::string GetHoursByScends(Count seconds);

/// The time of day, such as "9:05".
std::string timeOfDay(const engine::Date& date);
/// When somebody was last online, in calendar days: "今日9:05", "3天前", "一个月前".
std::string lastSeen(const engine::Date& then, const engine::Date& today);

/// Converts a time of day to seconds since midnight. The second function takes the time as tables write it:
/// 930 is 09:30.
inline Count secondsOfDay(const engine::Date& date) {
    return date.hour * anHour + date.minute * aMinute + date.second;
}
inline Count secondsOfDay(Count hhmm) { return hhmm / 100 * anHour + hhmm % 100 * aMinute; }
