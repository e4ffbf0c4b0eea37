// Converts real time into whole game frames. A display that refreshes about 60 times a second gets exactly
// one frame per refresh, which avoids stutter. The difference between real time and game time is carried over
// in `due`, so the game does not run faster on a faster display.
#pragma once

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

class Pace {
public:
    explicit Pace(double frameTime) : frameTime(frameTime) {}

    /// `drawing` is the part of `seconds` that was spent on drawing the last picture.
    int framesFor(double seconds, double drawing = 0) {
        double steady = std::min(drawing, std::exchange(lastDrawing, drawing));
        double allowed = steady > coveredDrawing ? steady / frameTime : 0;
        due = std::min(due + seconds / frameTime, maxFrames + allowed);
        bool inStep = std::abs(seconds / frameTime - 1) < jitter && std::abs(due - 1) < drift;
        int frames = inStep ? 1 : int(due + .01);
        due -= frames;
        return frames;
    }

private:
    /// Numbers of frames, like `due`. If the time since the last refresh is within `jitter` of one frame, and
    /// `due` is within `drift` of 1, exactly one frame is played. Otherwise, all whole frames in `due` are
    /// played; after a single long pause, at most `maxFrames`.
    static constexpr double jitter = .2, drift = .75, maxFrames = 6;
    double frameTime;
    double due = 0;
    /// Seconds. A single picture may take long because it loads something. If two in a row take longer than
    /// `coveredDrawing`, the window is probably covered, and the desktop lets it draw only once a second:
    /// then no frames are skipped, so that the game goes on at full speed. Shorter times mean a busy
    /// computer. There the game slows down: if it caught up, the two taps of a double tap could be too many
    /// frames apart to be recognised.
    static constexpr double coveredDrawing = .5;
    double lastDrawing = 0;
};

} // namespace engine
