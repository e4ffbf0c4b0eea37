// Opens the tower.
#pragma once

namespace tower {

/// Returns false, with a tip, if the lord's level is too low.
bool ShowPata();

} // namespace tower
