// The jobs of a lord: one a line, the tier that he has reached.
#pragma once

#include "server/player.h"

std::vector<ZhuanJing>& jobsOf(Player& player);
/// nullptr for one that is not among them.
ZhuanJing* findJob(Player& player, GeneralId job);
