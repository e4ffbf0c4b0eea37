// The popups of the mercenary camp. The first two show the details that Packet_MercenaryCamp has just
// brought, and call `changed` when somebody was hired, kept longer or sent away.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/mercenary.h"

namespace legion {

/// A candidate, who can be hired.
void MercenaryInfoLayer(Life& camp, const MercenaryRecord& candidate, int position,
                        std::function<void()> changed);
/// One who is hired, and can be dismissed or renewed.
void YYbInfo(Life& camp, const MercenaryRecord& hired, int slot, std::function<void()> changed);

/// Asks whether new candidates are worth their price.
void askBeforeRefresh(Life& camp, Count refreshed, std::function<void()> agreed);

} // namespace legion
