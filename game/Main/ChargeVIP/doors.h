// The way to the top-up and the gifts of the VIP levels.
#pragma once

#include <functional>

namespace vip {

/// Only from `Main` the screen is pushed; otherwise it lies over what is open.
enum class From { Tip = 0, Main = 1, Charity = 2, MessHall = 3 };

/// A screen that has closed itself for the top-up says in `back` how it opens again.
bool GoToVIPLayer(From from, std::function<void()> back = {});

} // namespace vip
