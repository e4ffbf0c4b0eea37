// Starting states of lords: a new one, and a veteran.
#pragma once

#include "server/player.h"

/// A newly created lord, with one general and some silver.
void makeNewLord(Player& player, const std::string& name, int sex, ImageId head, int country);
/// A lord of level 60 and VIP 11 with every feature unlocked: he has a full formation, a legion, a mercenary,
/// some of everything in his bags, and has won four chapters. By default, tests play him.
void makeVeteran(Player& player, const std::string& name);
