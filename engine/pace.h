// How many frames the game moves on for the time that has really passed. A display shows sixty pictures a
// second give or take a little: each is one frame, without stumbling. What that gains or loses is remembered,
// so that the game runs no faster on a faster display.
#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

class Pace {
public:
    explicit Pace(double frameTime) : frameTime(frameTime) {}

    int framesFor(double seconds) {
        due = std::min(due + seconds / frameTime, mostAtOnce);
        bool inStep = std::abs(seconds / frameTime - 1) < jitter && std::abs(due - 1) < drift;
        int frames = inStep ? 1 : int(due + .01);
        due -= frames;
        return frames;
    }

private:
    static constexpr double jitter = .2, drift = .75, mostAtOnce = 6; ///< in frames
    double frameTime;
    double due = 0;
};

} // namespace engine
