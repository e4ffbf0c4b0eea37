// A finger that points at one place and lets the player tap nothing else.
#pragma once

#include <functional>

#include "engine/geometry.h"
#include "game/Base/life.h"

namespace story::ClickCallBackLayer {

/// The tap calls back and ends it.
void Create(Life& opener, engine::Vec point, std::function<void()> tapped);

} // namespace story::ClickCallBackLayer
