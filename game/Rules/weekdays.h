// Tables store the weekdays on which something is open as a mask: one bit per day, the lowest for Monday.
#pragma once

#include <cstdint>

/// Whether the mask contains this day: 1 Monday to 7 Sunday.
constexpr bool CheckOpenWeekDay(std::int64_t mask, int weekday) {
    return weekday >= 1 && weekday <= 7 && (mask >> (weekday - 1) & 1) != 0;
}
