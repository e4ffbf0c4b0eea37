// Calendar arithmetic, based on the C library's date functions.
#include "engine/clock.h"

#include <ctime>

namespace engine {

Clock::Clock() = default;
Clock::Clock(std::int64_t seconds, int zone) : stopped(true), local(false), fixed(seconds), zone(zone) {}
Clock::Clock(std::int64_t seconds) : stopped(true), fixed(seconds) {}

std::int64_t Clock::now() const { return stopped ? fixed : std::int64_t(std::time(nullptr)); }

Date Clock::date(std::int64_t seconds) const {
    std::time_t moment = seconds + zone;
    std::tm parts{};
    local ? localtime_r(&moment, &parts) : gmtime_r(&moment, &parts);
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_wday ? parts.tm_wday : 7,
            parts.tm_hour,        parts.tm_min,     parts.tm_sec};
}

int Clock::daysOfMonth(int year, int month) {
    if (month == 2) return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0) ? 29 : 28;
    return month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

} // namespace engine
