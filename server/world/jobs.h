// The jobs of a lord: one a line, the tier that he has reached.
#pragma once

#include "server/player.h"

std::vector<ZhuanJing>& jobsOf(Player& player);
/// nullptr when the lord has no such job.
ZhuanJing* findJob(Player& player, GeneralId job);
