// The way to the tower.
#pragma once

namespace tower {

/// False when the lord is too low for it; he is told so.
bool ShowPata();

} // namespace tower
