// The way to the tavern.
#pragma once

#include <optional>

#include "game/Base/kinds.h"

namespace tavern {

/// Given a draw, the finger points at it.
bool ShowLuckyDraw(std::optional<PubType> pointedAt = {});

} // namespace tavern
