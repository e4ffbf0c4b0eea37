// The caches of the ranked contest.
#include "game/serverDB/arena.h"

ServerCache<Contest> server_biwuDB;
ServerCache<std::vector<ContestBattleRecord>> server_pvpRecordDB;
