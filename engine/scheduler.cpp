// Tasks run in the order in which they were scheduled. A cancelled task stays in the list until the frame's
// end, so that callbacks may cancel and schedule freely.
#include "engine/scheduler.h"

#include <utility>

namespace engine {

struct Timer::Task {
    double interval;
    double left;
    bool once;
    bool alive = true;
    std::function<void()> callback;
};

Timer& Timer::operator=(Timer&& other) {
    if (this != &other) {
        cancel();
        task = std::move(other.task);
    }
    return *this;
}

void Timer::cancel() {
    if (auto ended = std::exchange(task, nullptr)) ended->alive = false;
}

bool Timer::running() const { return task && task->alive; }

Scheduler::Scheduler() = default;
Scheduler::~Scheduler() = default;

Timer Scheduler::every(double seconds, std::function<void()> callback) {
    return add(seconds, false, std::move(callback));
}
Timer Scheduler::after(double seconds, std::function<void()> callback) {
    return add(seconds, true, std::move(callback));
}

Timer Scheduler::add(double seconds, bool once, std::function<void()> callback) {
    Timer timer;
    timer.task =
        std::make_shared<Timer::Task>(Timer::Task{seconds, seconds, once, true, std::move(callback)});
    tasks.push_back(timer.task);
    return timer;
}

void Scheduler::advance(double seconds) {
    time += seconds;
    for (std::size_t i = 0, count = tasks.size(); i < count; ++i) {
        auto task = tasks[i]; // a copy: callbacks may add tasks or destroy the timer
        task->left -= seconds;
        while (task->alive && task->left <= tolerance) {
            if (task->once) task->alive = false;
            task->left += task->interval;
            task->callback();
            if (task->interval <= 0) break; // a task without an interval runs only once per frame
        }
    }
    std::erase_if(tasks, [](const auto& task) { return !task->alive; });
}

} // namespace engine
