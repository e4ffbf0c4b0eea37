// A finger that points at a spot, which is then the only thing that the player can tap.
#pragma once

#include <functional>

#include "engine/geometry.h"
#include "game/Base/life.h"

namespace story::ClickCallBackLayer {

/// Calls `tapped` after the player's tap, or at once if the finger cannot be shown.
void Create(Life& opener, engine::Vec point, std::function<void()> tapped);

} // namespace story::ClickCallBackLayer
