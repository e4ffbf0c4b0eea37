// The way to the kingdom's prison.
#pragma once

namespace prison {

bool ShowPrison();

} // namespace prison
