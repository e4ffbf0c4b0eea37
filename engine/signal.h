// An event with listeners: caches publish, screens listen. Listening ends when the Subscription is destroyed,
// so a screen that keeps it as a member is never called after the screen is gone.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// Keeps a callback subscribed until this is destroyed.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<void> listener) : listener(std::move(listener)) {}
    void end() { listener.reset(); }

private:
    std::shared_ptr<void> listener;
};

template <class... Args>
class Signal {
public:
    using Callback = std::function<void(Args...)>;

    [[nodiscard]] Subscription listen(Callback callback) {
        removeExpired(); // otherwise ended listeners would pile up on a signal that is rarely published
        auto listener = std::make_shared<Callback>(std::move(callback));
        listeners.push_back(listener);
        return Subscription(listener);
    }

    /// Calls the listeners in the order in which they subscribed. Callbacks may subscribe and unsubscribe.
    void publish(Args... args) {
        removeExpired();
        for (const auto& one : std::vector(listeners))
            if (auto callback = one.lock()) (*callback)(args...);
    }

private:
    void removeExpired() {
        std::erase_if(listeners, [](const auto& one) { return one.expired(); });
    }

    std::vector<std::weak_ptr<Callback>> listeners;
};

} // namespace engine
