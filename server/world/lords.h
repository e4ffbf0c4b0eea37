// Lords to begin with: one who has just been created, and one who has seen everything.
#pragma once

#include "server/player.h"

/// What a new lord is given: a general of his own, some silver, and everything still before him.
void makeNewLord(Player& player, const std::string& name, int sex, ImageId head, int country);
/// A lord of level 60 and VIP 11 for whom every feature is open: a full formation, a legion, a mercenary,
/// some of everything in his bags, four chapters won. Tests begin with him.
void makeVeteran(Player& player, const std::string& name);
