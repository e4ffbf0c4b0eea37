// Between two answers of the server the clock goes on by itself, a second at a time.
#include "game/Session/UnitTime.h"

#include <fmt/core.h>

#include <algorithm>

#include "game/Base/times.h"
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

std::string UnitTime::GetTimeCurUInt() const { return GetTimeString(secondsOfDay(device.date())); }
