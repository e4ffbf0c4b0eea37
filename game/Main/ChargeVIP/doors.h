// The way to the top-up and the gifts of the VIP levels.
#pragma once

namespace vip {

/// Where the way back leads. Only from `Main` the screen is pushed; otherwise it lies over what is open.
enum class From { Tip = 0, Main = 1, Charity = 2, MessHall = 3 };

bool GoToVIPLayer(From from);

} // namespace vip
