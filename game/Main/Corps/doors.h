// Opens the legion's town and the buildings there, and lets the lord leave his legion.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Base/modes.h"
#include "game/serverDB/science.h"

namespace legion {

/// Opens the legion's town over the city and its open screens. If the lord is in the town already, closes the
/// town's screens. Tells the player and returns false if he has no legion.
bool ShowCorpsScene();
/// Opens the screen where a lord without a legion joins, finds or founds one. Tells the player and returns
/// false if his level is too low.
bool ShowCorpsFinder(E_Corps_Type tab = E_Corps_Add);

/// Whether a technology is researched. If not, offers to open the technologies. While they are not loaded
/// yet, just returns false.
bool checkResearched(Science_Type type);

// The buildings of the town.
bool ShowTechnology(Science_Type chosen = E_SCIENCE_TYPE_CORPS_TREE);
bool ShowDivineTree();
bool ShowMessHall();
/// Opens the charity, and closes the screen of the technologies if that is open.
bool ShowCharity();
bool ShowMercenaries();
/// Opens the temple of the spirit beasts. A lord who comes from the war can open it even if its technology is
/// not researched.
bool CreateSpiriteLayer();

/// Requests the legion's record, which the server does not push. Call it after anything that changes the
/// legion's funds or members.
void GetConteobile();

/// Asks the lord whether he wants to leave his legion, and leaves it if he agrees. Calls `left` afterwards. A
/// leader cannot leave.
void LeaveCorps(Life& caller, std::function<void()> left = {});

} // namespace legion
