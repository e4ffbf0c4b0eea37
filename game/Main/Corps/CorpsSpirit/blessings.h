// The way to a beast's blessing, as the temple's popups lead it: what the beast does, the gold that completes
// its tribute, and the choice of the team.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritLogic.h"
#include "game/serverDB/gains.h"

namespace legion {

/// A beast's row at the level of the lord's legion.
TableRow rowOf(SpiritBeastIndex beast);
/// What is shown of its reward: no more than one currency and one item.
Gains blessingReward(SpiritBeastIndex beast);

/// On ProgressBar_bar and Label_bar.
void showTribute(View place, const Tribute& tribute);
/// The first of its reward, on Image_item and Label_rewardname.
void showBlessingReward(View place, SpiritBeastIndex beast);

void explainBeast(Life& temple, SpiritBeastIndex beast);
/// Asks the lord whether the rest of the tribute is worth its gold, and pays.
void offerTribute(Life& life, SpiritBeastIndex beast, const Tribute& tribute,
                  std::function<void()> paid = {});

// `hire`: the lord wants a mercenary for an empty slot first.

void chooseBlessedTeam(Life& temple, SpiritBeastIndex beast, std::function<void()> hire);
/// The legion's own beast has a window for all of this.
void showLegionBeast(Life& temple, std::function<void()> hire);

} // namespace legion
