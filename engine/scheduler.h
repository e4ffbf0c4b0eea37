// Repeating and one-time callbacks in game time. The stage advances its scheduler by whole frames; a battle
// has its own, so that it can pause while the network and the clocks go on.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// Timers, actions and figure events may come early by this many seconds. Otherwise sixty frames of 1/60 s
/// might not make a full second, because of rounding.
constexpr double tolerance = 1e-6;

/// Owns a scheduled callback: destroying the timer, or assigning another one to it, cancels the callback.
class Timer {
public:
    Timer() = default;
    Timer(Timer&&) = default;
    Timer& operator=(Timer&& other);
    ~Timer() { cancel(); }

    void cancel();
    bool running() const;

private:
    friend class Scheduler;
    struct Task;
    std::shared_ptr<Task> task;
};

class Scheduler {
public:
    Scheduler();
    ~Scheduler();
    Scheduler(const Scheduler&) = delete;

    /// Calls back every `seconds` (0: every frame), first after one interval. If several intervals have
    /// passed, it calls back once for each. A callback may cancel any timer, including its own.
    [[nodiscard]] Timer every(double seconds, std::function<void()> callback);
    /// Calls back once, after `seconds`.
    [[nodiscard]] Timer after(double seconds, std::function<void()> callback);

    /// Advances the time. Timers that are started by a callback begin to count with the next call of
    /// advance().
    void advance(double seconds);
    /// Seconds by which the scheduler has been advanced so far.
    double now() const { return time; }

private:
    Timer add(double seconds, bool once, std::function<void()> callback);

    double time = 0;
    std::vector<std::shared_ptr<Timer::Task>> tasks;
};

} // namespace engine
