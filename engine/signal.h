// Something that happens, and those who want to know. Caches publish, screens listen; a listener ends with
// the Subscription that it got, so nobody is called after he is gone.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// Keeps a listener listening.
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
        forgetTheGone(); // or they would pile up on a signal that seldom comes
        auto listener = std::make_shared<Callback>(std::move(callback));
        listeners.push_back(listener);
        return Subscription(listener);
    }

    /// Tells everybody, in the order in which they began to listen. Listeners may end and begin meanwhile.
    void publish(Args... args) {
        forgetTheGone();
        for (const auto& one : std::vector(listeners))
            if (auto callback = one.lock()) (*callback)(args...);
    }

private:
    void forgetTheGone() {
        std::erase_if(listeners, [](const auto& one) { return one.expired(); });
    }

    std::vector<std::weak_ptr<Callback>> listeners;
};

} // namespace engine
