// What a screen (or any other passing thing) starts and must not outlive it: timers, subscriptions, and the
// callbacks that it armed on messages. All end when its Life ends.
#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/scheduler.h"
#include "engine/signal.h"

class Life {
public:
    Life() : token(std::make_shared<char>()) {}
    Life(const Life&) = delete;
    ~Life() { end(); }

    /// Runs for as long as this lives.
    void keep(engine::Timer timer) { timers.push_back(std::move(timer)); }
    void keep(engine::Subscription subscription) { subscriptions.push_back(std::move(subscription)); }

    /// For those who call back later: expired once this has ended.
    std::weak_ptr<void> watch() const { return token; }
    /// The function, for as long as this lives; afterwards calling it does nothing.
    template <class Function>
    auto guard(Function function) const {
        return [function = std::move(function), life = watch()](auto&&... arguments) mutable {
            if (!life.expired()) function(std::forward<decltype(arguments)>(arguments)...);
        };
    }

    /// For what has to go with it.
    [[nodiscard]] engine::Subscription onEnd(std::function<void()> callback) {
        return ended.listen(std::move(callback));
    }

    /// Ends everything that was started so far, and goes on.
    void restart() {
        end();
        token = std::make_shared<char>();
    }

private:
    void end() {
        token.reset();
        timers.clear();
        subscriptions.clear();
        std::exchange(ended, {}).publish();
    }

    engine::Signal<> ended;
    std::shared_ptr<void> token;
    std::vector<engine::Timer> timers;
    std::vector<engine::Subscription> subscriptions;
};
