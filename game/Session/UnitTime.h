// The server's clock, and the heartbeat that sets it and keeps the connection alive.
#pragma once

#include "engine/clock.h"
#include "engine/scheduler.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

class UnitTime {
public:
    /// Without a word from the server the device's clock serves.
    UnitTime(engine::Scheduler& scheduler, const engine::Clock& device)
        : scheduler(scheduler), device(device) {}

    /// Begins to beat: once the lord is in the game.
    void LoginMSOver();
    void StopHeart() { tick.cancel(); }
    /// Asks for the time now, when the heart beats at all: the device may have slept.
    void wake();

    /// Seconds since 1970-01-01 00:00 UTC; the device's until the server has told its own.
    Count GetCurTime() const { return known ? now : device.now(); }
    /// The calendar here at that time.
    engine::Date date() const { return device.date(GetCurTime()); }

private:
    void beat();

    engine::Scheduler& scheduler;
    const engine::Clock& device;
    engine::Timer tick;
    Life life;
    bool known = false;
    Count now = 0;
    Count dayClock = 0; ///< decides when to beat: after a multiple of the period
};
