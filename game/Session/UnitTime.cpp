// Between two answers of the server the clock goes on by itself, a second at a time.
#include "game/Session/UnitTime.h"

#include <fmt/core.h>

#include <algorithm>

#include "game/Network/packet/login.h"
#include "game/Session/CommonData.h"
#include "game/serverDB/DataTable.h"

void UnitTime::LoginMSOver() {
    beat();
    tick = scheduler.every(1, [this] {
        if (!known) return;
        ++now;
        if (++dayClock % CommonData::g_HeartTime == 0) beat();
    });
}

void UnitTime::wake() {
    if (tick.running()) beat();
}

void UnitTime::beat() {
    Packet_Heart.askQuietly(life, {}, [this](Count time) {
        known = true;
        now = time;
        dayClock = time % 86400 + 28800;
    });
}

std::string UnitTime::GetTimeCurDay() const {
    engine::Date day = date();
    return fmt::format("{}年{}月{}日", day.year, day.month, day.day);
}

static std::string timeText(fmt::format_string<Count, Count, Count> form, Count seconds) {
    seconds = std::max<Count>(0, seconds);
    return fmt::format(form, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string UnitTime::GetTimeCurUInt() const {
    engine::Date day = device.date();
    return GetTimeString(day.hour * 3600 + day.minute * 60 + day.second);
}

std::string GetTimeString(Count seconds) { return timeText("{:02}:{:02}:{:02}", seconds); }
std::string GetTimeStringFont(Count seconds) { return timeText("{:02}时{:02}分{:02}秒", seconds); }

Count GetTimeUInt(std::string_view text) {
    Count seconds = 0;
    for (std::size_t from = 0, parts = 0; parts < 3 && from <= text.size(); ++parts) {
        auto colon = std::min(text.find(':', from), text.size());
        seconds = seconds * 60 + toNumber(text.substr(from, colon - from));
        from = colon + 1;
    }
    return seconds;
}
