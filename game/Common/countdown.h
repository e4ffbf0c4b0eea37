// Counts down to a deadline. It runs on while its screen is covered and catches up when the device has slept;
// it ends with its owner. The wordings of time are in game/Base/times.h.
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

    /// In place of what ran before. `tick` is called at once and then each second, last with 0; `over`
    /// follows that, but never before this returns: what has no time at all is over after a second. Both may
    /// start or stop it, or remove its screen.
    void start(Count seconds, std::function<void(Count left)> tick, std::function<void()> over = {});
    void stop();

    bool running() const { return timer.running(); }
    /// Seconds; 0 when it does not run.
    Count left() const;

private:
    void measureFrom(Count seconds);
    Count played() const;

    engine::Timer timer;
    Count length = 0;
    double begun = 0;       ///< in game time
    Count begunOnClock = 0; ///< on the device's
};
