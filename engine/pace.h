// Converts real time into whole game frames. A display that refreshes about 60 times a second gets exactly
// one frame per refresh, which avoids stutter. The difference between real time and game time is carried over
// in `due`, so the game does not run faster on a faster display.
#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

class Pace {
public:
    explicit Pace(double frameTime) : frameTime(frameTime) {}

    int framesFor(double seconds) {
        due = std::min(due + seconds / frameTime, maxFrames);
        bool inStep = std::abs(seconds / frameTime - 1) < jitter && std::abs(due - 1) < drift;
        int frames = inStep ? 1 : int(due + .01);
        due -= frames;
        return frames;
    }

private:
    /// These and `due` are measured in frames. A refresh plays exactly one frame if it comes one frame time
    /// after the last, give or take `jitter`, and `due` is 1, give or take `drift`. Otherwise it plays as
    /// many whole frames as are due; after a long pause, at most `maxFrames`.
    static constexpr double jitter = .2, drift = .75, maxFrames = 6;
    double frameTime;
    double due = 0;
};

} // namespace engine
