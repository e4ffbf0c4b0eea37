// Opens the top-up screen, which also has the gifts of the VIP levels.
#pragma once

namespace vip {

/// Where the player returns to. The top-up hides the screen behind it if opened from `Main`, but not
/// otherwise.
enum class From { Tip = 0, Main = 1, Charity = 2, MessHall = 3 };

bool GoToVIPLayer(From from);

} // namespace vip
