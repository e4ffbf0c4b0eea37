// How the game words lengths of time, and times of day. What is over counts as 0.
#pragma once

#include <string>
#include <string_view>

#include "engine/clock.h"
#include "game/Base/ids.h"

inline constexpr Count aMinute = 60, anHour = 60 * aMinute, aDay = 24 * anHour; ///< in seconds

/// The days that so many seconds last; one that has begun counts.
inline Count daysBegun(Count seconds) { return seconds > 0 ? (seconds - 1) / aDay + 1 : 0; }

/// "01:02:05"; hours go on above 24.
std::string GetTimeString(Count seconds);
/// "02:05"; minutes go on above 60.
std::string minutesAndSeconds(Count seconds, std::string_view between = ":");
/// The two largest units: "1天3小时", "3小时20分", "20分". A minute that has begun counts if `roundsUp`.
std::string roughTime(Count seconds, bool roundsUp = false);
/// How long ago: "60秒前", "59分钟前", "1小时前", "1天前", "1月前", "1年前".
std::string GetHoursByScends(Count seconds);

/// "9:05".
std::string timeOfDay(const engine::Date& date);
/// When somebody was last there, by the calendar: "今日9:05", "3天前", "一个月前".
std::string lastSeen(const engine::Date& then, const engine::Date& today);

/// Seconds since midnight: of a date, and of a time as tables write it (930 is 09:30).
inline Count secondsOfDay(const engine::Date& date) {
    return date.hour * anHour + date.minute * aMinute + date.second;
}
inline Count secondsOfDay(Count hhmm) { return hhmm / 100 * anHour + hhmm % 100 * aMinute; }
