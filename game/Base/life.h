// The lifetime of a screen or another short-lived object. When it ends, so do the timers and subscriptions
// that the object started, and callbacks that still wait for a reply are dropped.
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

    /// Keeps a timer or subscription running until this Life ends.
    void keep(engine::Timer timer) { timers.push_back(std::move(timer)); }
    void keep(engine::Subscription subscription) { subscriptions.push_back(std::move(subscription)); }

    /// A token that expires when this Life ends. Code that calls back later can check it first.
    std::weak_ptr<void> watch() const { return token; }
    /// Wraps a function so that calling it does nothing once this Life has ended.
    template <class Function>
    auto guard(Function function) const {
        return [function = std::move(function), life = watch()](auto&&... arguments) mutable {
            if (!life.expired()) function(std::forward<decltype(arguments)>(arguments)...);
        };
    }

    /// Calls back when this Life ends or restarts.
    [[nodiscard]] engine::Subscription onEnd(std::function<void()> callback) {
        return ended.listen(std::move(callback));
    }

    /// Ends everything that was started so far. This Life can then be used again.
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
