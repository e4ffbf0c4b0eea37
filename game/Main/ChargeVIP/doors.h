// Opens the top-up screen, which also has the gifts of the VIP levels.
#pragma once

namespace vip {

/// Where the top-up was opened, and the player returns to. It hides the screen behind it only for `Main`.
enum class From { Tip = 0, Main = 1, Charity = 2, MessHall = 3 };

bool GoToVIPLayer(From from);

} // namespace vip
