// Counts down to a deadline. It runs on while its screen is covered, catches up after the device was asleep,
// and stops when it is destroyed. game/Base/times.h turns seconds into text.
//
//     Countdown pause; // a member
//     pause.start(seconds, [this](Count left) { setText("Label_time", GetTimeString(left)); },
//                 [this] { showChallenge(); });
#pragma once

#include <functional>

#include "engine/scheduler.h"
#include "game/Base/ids.h"

class Countdown {
public:
    Countdown() = default;
    Countdown(const Countdown&) = delete;

    /// Replaces a countdown that is still running. Calls `tick` at once and then every second, down to 0, and
    /// then `over`. If `seconds` is 0, `over` is called a second later, never inside start(). Both callbacks
    /// may start or stop the countdown, or remove its screen.
    void start(Count seconds, std::function<void(Count left)> tick, std::function<void()> over = {});
    void stop();

    bool running() const { return timer.running(); }
    /// Seconds left; 0 if it is not running.
    Count left() const;

private:
    void measureFrom(Count seconds);
    Count elapsed() const;

    engine::Timer timer;
    Count length = 0;
    double startedAt = 0;   ///< the game time at which `length` seconds were left
    Count clockAtStart = 0; ///< the device's time at that moment
};
