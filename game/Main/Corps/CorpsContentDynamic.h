// The third page of the legion's panel: its events, in words.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/serverDB/corps.h"

namespace legion {

/// In place of what the list showed.
void ShowDynamicItem(engine::ListView& list, const std::vector<CorpsEventRecord>& events);

} // namespace legion
