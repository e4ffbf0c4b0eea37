// The lord's jobs: one for each line of jobs, at the tier that he has reached.
#pragma once

#include "server/player.h"

std::vector<ZhuanJing>& jobsOf(Player& player);
/// The lord's job with this id, activated or not; nullptr if jobsOf() does not list it.
ZhuanJing* findJob(Player& player, GeneralId job);
