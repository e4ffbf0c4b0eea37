// Opens the tavern.
#pragma once

#include <optional>

#include "game/Base/kinds.h"

namespace tavern {

/// If `pointedAt` is given, the guide finger points at the button for that draw.
bool ShowLuckyDraw(std::optional<PubType> pointedAt = {});

} // namespace tavern
