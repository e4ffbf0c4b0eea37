// Opens the tower.
#pragma once

namespace tower {

/// Tells the player and returns false if the lord's level is too low.
bool ShowPata();

} // namespace tower
