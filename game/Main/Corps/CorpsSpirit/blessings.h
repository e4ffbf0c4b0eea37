// The temple's popups: they explain a beast, take gold for the rest of its tribute, and let the lord choose
// the team that it blesses.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritLogic.h"
#include "game/serverDB/gains.h"

namespace legion {

/// A beast's row of `legion_monster` at the level of the legion's temple.
TableRow rowOf(SpiritBeastIndex beast);
/// The part of a blessing's reward that is shown: at most one currency and one item.
Gains blessingReward(SpiritBeastIndex beast);

/// Shows a tribute on ProgressBar_bar and Label_bar.
void showTribute(View place, const Tribute& tribute);
/// Shows the currency that a blessing brings or, if it brings none, the item, on Image_item and
/// Label_rewardname.
void showBlessingReward(View place, SpiritBeastIndex beast);

void explainBeast(Life& opener, SpiritBeastIndex beast);
/// Asks the lord whether to pay for the rest of the tribute with gold, and pays if he agrees.
void offerTribute(Life& life, SpiritBeastIndex beast, const Tribute& tribute,
                  std::function<void()> paid = {});

// `hire` is called when the player taps an empty slot for a mercenary.

void chooseBlessedTeam(Life& opener, SpiritBeastIndex beast, std::function<void()> hire);
/// Opens the window of the legion's own beast, where the lord completes its tribute or has a team blessed.
void showLegionBeast(Life& opener, std::function<void()> hire);

} // namespace legion
