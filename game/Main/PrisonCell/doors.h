// Opens the lord's prison, which is in the legion's town.
#pragma once

namespace prison {

/// Requests the cells and then opens the prison. Returns false if the prison is already open and not covered.
bool ShowPrison();

} // namespace prison
