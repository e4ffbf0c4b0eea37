// Repeating and single callbacks in game time. The engine advances one scheduler by whole frames; a battle
// has one of its own, so that it can stand still while the network and the clocks go on.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// Seconds by which everything may come early: sixty frames of 1/60 s must make the full second despite
/// rounding.
constexpr double tolerance = 1e-6;

/// Keeps a callback scheduled: it ends when this is destroyed, cancelled or given another one.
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

    /// Calls back every `seconds` (0: every frame), first after one interval. A callback may cancel itself
    /// and others; one that is late by several intervals is called once for each.
    [[nodiscard]] Timer every(double seconds, std::function<void()> callback);
    /// Calls back once.
    [[nodiscard]] Timer after(double seconds, std::function<void()> callback);

    /// Lets time pass. What callbacks schedule meanwhile starts with the next frame.
    void advance(double seconds);
    /// Seconds that have passed here.
    double now() const { return time; }

private:
    Timer add(double seconds, bool once, std::function<void()> callback);

    double time = 0;
    std::vector<std::shared_ptr<Timer::Task>> tasks;
};

} // namespace engine
