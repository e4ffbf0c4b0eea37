// Opens the top-up screen, which also has the gifts of the VIP levels.
#pragma once

namespace vip {

/// Where the player returns to. From `Main` the top-up hides the open screen, otherwise it leaves it visible.
enum class From { Tip = 0, Main = 1, Charity = 2, MessHall = 3 };

bool GoToVIPLayer(From from);

} // namespace vip
