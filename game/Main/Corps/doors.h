// The ways to the legion, into the buildings of its town, and out of it.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Base/modes.h"
#include "game/serverDB/science.h"

namespace legion {

/// The town of the lord's legion, over his city and the screens that are open there. If he is in the town
/// already, its open screens close. False when he has no legion; he is told so.
bool ShowCorpsScene();
/// Where a lord without a legion joins, finds or founds one. False when he is too low for it; he is told so.
bool ShowCorpsFinder(E_Corps_Type tab = E_Corps_Add);

/// Whether a technology has a level. If not, the lord is offered the way to it; he is told nothing as long as
/// the technologies are unknown.
bool researchedOrTold(Science_Type type);

// What the town's buildings open.
bool ShowTechnology(Science_Type chosen = E_SCIENCE_TYPE_CORPS_TREE);
bool ShowDivineTree();
bool ShowMessHall();
/// It takes the place of the technologies, if they have led here.
bool ShowCharity();
bool ShowMercenaries();
/// The temple of the spirit beasts. From the war it is open whatever the legion has researched.
bool CreateSpiriteLayer();

/// After spending: sends for the legion's record, which nobody pushes and its bars follow.
void GetConteobile();

/// Asks the lord whether he wants to leave his legion, and leaves it; he stands in his city when `left` is
/// called. A leader may not.
void LeaveCorps(Life& caller, std::function<void()> left = {});

} // namespace legion
