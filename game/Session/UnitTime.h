// The server's clock, and the heartbeat that sets it and keeps the connection alive.
#pragma once

#include "engine/clock.h"
#include "engine/scheduler.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

class UnitTime {
public:
    /// `device` is the clock to use until the server has sent its time.
    UnitTime(engine::Scheduler& scheduler, const engine::Clock& device)
        : scheduler(scheduler), device(device) {}

    /// Starts the heartbeat. Called when the lord is in the game.
    void LoginMSOver();
    /// Stops the heartbeat, and the clock with it, until the next LoginMSOver().
    void StopHeart() { tick.cancel(); }
    /// Ends the heartbeat at a logout. The next login may be hours later, so the server's time is forgotten.
    void leave() { StopHeart(), known = false; }
    /// Asks for the time at once if the heartbeat is running, because the device may have been asleep.
    void wake();

    /// Seconds since 1970-01-01 00:00 UTC, by the device's clock until the server has sent its time.
    Count GetCurTime() const { return known ? now : device.now(); }
    /// GetCurTime() as a date in the device's time zone.
    engine::Date date() const { return device.date(GetCurTime()); }

private:
    void sendHeartbeat();

    engine::Scheduler& scheduler;
    const engine::Clock& device;
    engine::Timer tick;
    Life life;
    bool known = false;
    Count now = 0;
    Count dayClock = 0; ///< seconds; a heartbeat is sent at each multiple of `g_HeartTime`
};
