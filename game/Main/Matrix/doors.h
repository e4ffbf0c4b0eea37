// The way to the formation.
#pragma once

#include <optional>

namespace formation {

/// On a page of its own choice, unless one is given.
bool ShowMatrix(std::optional<int> page = {});

} // namespace formation
