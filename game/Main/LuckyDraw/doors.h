// Opens the tavern.
#pragma once

#include <optional>

#include "game/Base/kinds.h"

namespace tavern {

/// With `pointedAt`, the finger points at the button for that draw.
bool ShowLuckyDraw(std::optional<PubType> pointedAt = {});

} // namespace tavern
