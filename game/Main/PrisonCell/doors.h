// The way to the lord's prison, from the legion's town.
#pragma once

namespace prison {

/// Asks for the cells first. False when the prison is open already.
bool ShowPrison();

} // namespace prison
