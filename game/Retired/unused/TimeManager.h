// Calculates how much of a countdown is left when the player returns to it.
#pragma once

#include <algorithm>

#include "engine/clock.h"
#include "game/Base/ids.h"

class TimeManager {
public:
    explicit TimeManager(const engine::Clock& clock) : clock(clock), exitTime(clock.now()) {}

    void SaveTime() { exitTime = clock.now(); }
    /// How many seconds are left of a countdown that lasts `duration` seconds and began when SaveTime() was
    /// called.
    Count GetStayTime(Count duration) const {
        return std::max<Count>(0, duration - (clock.now() - exitTime));
    }

private:
    const engine::Clock& clock;
    Count exitTime;
};
