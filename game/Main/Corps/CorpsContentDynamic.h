// The third page of the legion's panel: the log of its events.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/serverDB/corps.h"

namespace legion {

/// Shows these events in the list, in place of its earlier rows.
void ShowDynamicItem(engine::ListView& list, const std::vector<CorpsEventRecord>& events);

} // namespace legion
