// The third page of the legion's panel: the log of its events.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/serverDB/corps.h"

namespace legion {

/// Replaces what the list showed.
void ShowDynamicItem(engine::ListView& list, const std::vector<CorpsEventRecord>& events);

} // namespace legion
