// Opens the top-up screen, which also has the gifts of the VIP levels.
#pragma once

namespace vip {

/// The screen from which the top-up was opened, and to which the player returns. With `Main`, the top-up
/// hides the screen behind it; otherwise that screen stays visible.
enum class From { Tip = 0, Main = 1, Charity = 2, MessHall = 3 };

bool GoToVIPLayer(From from);

} // namespace vip
