// Calculates how much of a countdown is left when the player returns to it.
#pragma once

#include <algorithm>

#include "engine/clock.h"
#include "game/Base/ids.h"

class TimeManager {
public:
    explicit TimeManager(const engine::Clock& clock) : clock(clock), exitTime(clock.now()) {}

    void SaveTime() { exitTime = clock.now(); }
    /// The seconds that are left of a countdown of `duration` seconds which began at SaveTime().
    Count GetStayTime(Count duration) const {
        return std::max<Count>(0, duration - (clock.now() - exitTime));
    }

private:
    const engine::Clock& clock;
    Count exitTime;
};
