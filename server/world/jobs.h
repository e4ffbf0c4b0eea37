// The lord's jobs: one for each line of jobs, at the tier that he has reached.
#pragma once

#include "server/player.h"

std::vector<ZhuanJing>& jobsOf(Player& player);
/// nullptr if the lord does not have this job.
ZhuanJing* findJob(Player& player, GeneralId job);
