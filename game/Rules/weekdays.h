// What is open on some days of the week only says so with a mask: a bit a day, Monday's the lowest.
#pragma once

#include <cstdint>

/// Whether the mask opens that day, 1 Monday to 7 Sunday.
constexpr bool CheckOpenWeekDay(std::int64_t mask, int weekday) {
    return weekday >= 1 && weekday <= 7 && (mask >> (weekday - 1) & 1) != 0;
}
