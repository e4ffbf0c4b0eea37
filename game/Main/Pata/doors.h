// Opens the tower.
#pragma once

namespace tower {

/// Opens the tower. If the lord's level is too low, tells the player and returns false.
bool ShowPata();

} // namespace tower
