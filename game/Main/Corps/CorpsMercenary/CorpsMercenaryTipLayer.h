// The popups of the mercenary camp. MercenaryInfoLayer() and YYbInfo() show the details that
// Packet_MercenaryCamp has just loaded, and call `changed` when a mercenary was hired, renewed or dismissed.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/mercenary.h"

namespace legion {

/// Shows a candidate, who can be hired.
void MercenaryInfoLayer(Life& opener, const MercenaryRecord& candidate, int position,
                        std::function<void()> changed);
/// Shows a hired mercenary. The lord can renew his contract or dismiss him.
void YYbInfo(Life& opener, const MercenaryRecord& hired, int slot, std::function<void()> changed);

/// Asks whether to pay for new candidates. `refreshed`: how often they were refreshed today.
void askBeforeRefresh(Life& opener, Count refreshed, std::function<void()> agreed);

} // namespace legion
