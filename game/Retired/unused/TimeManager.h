// How much of a countdown is left when the player comes back to it.
#pragma once

#include <algorithm>

#include "engine/clock.h"
#include "game/Base/ids.h"

class TimeManager {
public:
    explicit TimeManager(const engine::Clock& clock) : clock(clock), exitTime(clock.now()) {}

    void SaveTime() { exitTime = clock.now(); }
    /// The seconds left of a duration that began with SaveTime.
    Count GetStayTime(Count duration) const {
        return std::max<Count>(0, duration - (clock.now() - exitTime));
    }

private:
    const engine::Clock& clock;
    Count exitTime;
};
