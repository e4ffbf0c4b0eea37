// How nodes call their callbacks.
#pragma once

#include <functional>
#include <utility>

namespace engine {

/// Calls the callback, if there is one. Calls a copy, because a callback may replace itself: a tap may give
/// the button a new function.
template <class... Takes, class... Given>
void callBack(const std::function<void(Takes...)>& callback, Given&&... given) {
    if (auto held = callback) held(std::forward<Given>(given)...);
}

} // namespace engine
