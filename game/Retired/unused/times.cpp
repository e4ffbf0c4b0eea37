// Negative times count as 0, as in game/Base/times.h.
#include "game/Retired/unused/times.h"

#include <algorithm>
#include <charconv>

#include <fmt/format.h>

#include "game/Base/times.h"

std::string GetTimeStringFont(Count seconds) {
    seconds = std::max<Count>(0, seconds);
    return fmt::format(
        "{:02}时{:02}分{:02}秒", seconds / anHour, seconds % anHour / aMinute, seconds % aMinute);
}

Count GetTimeUInt(std::string_view text) {
    Count seconds = 0;
    for (std::size_t from = 0, parts = 0; parts < 3 && from <= text.size(); ++parts) {
        auto colon = std::min(text.find(':', from), text.size());
        int part = 0;
        std::from_chars(text.data() + from, text.data() + colon, part);
        seconds = seconds * 60 + part;
        from = colon + 1;
    }
    return seconds;
}

std::string GetTimeCurDay(const engine::Date& date) {
    return fmt::format("{}年{}月{}日", date.year, date.month, date.day);
}

std::string GetTimeCurUInt(const engine::Date& date) { return GetTimeString(secondsOfDay(date)); }
