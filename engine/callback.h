// How nodes call back.
#pragma once

#include <functional>
#include <utility>

namespace engine {

/// Calls what is there, if anything. It may put another callback in its own place meanwhile, as a button does
/// that becomes something else when it is tapped.
template <class... Takes, class... Given>
void callBack(const std::function<void(Takes...)>& callback, Given&&... given) {
    if (auto held = callback) held(std::forward<Given>(given)...);
}

} // namespace engine
