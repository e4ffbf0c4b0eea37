// Functions that format and parse times, which no screen uses at present.
#pragma once

#include <string>
#include <string_view>

#include "engine/clock.h"
#include "game/Base/ids.h"

/// A duration such as "01时02分05秒".
std::string GetTimeStringFont(Count seconds);
/// Converts a text such as "12:34:56" to seconds.
Count GetTimeUInt(std::string_view text);

// Parts of a date, as a number or text.
inline int GetCurDay(const engine::Date& date) { return date.day; }
inline int GetCurWday(const engine::Date& date) { return date.weekday % 7; } ///< 0 Sunday to 6 Saturday
std::string GetTimeCurDay(const engine::Date& date);                         ///< "2024年3月9日"
std::string GetTimeCurUInt(const engine::Date& date);                        ///< "12:34:56"
