// The caches of the ranked contest.
#include "game/serverDB/arena.h"

#include "game/serverDB/all.h"

ServerCache<Contest> server_biwuDB;
ServerCache<std::vector<ContestBattleRecord>> server_pvpRecordDB;

CacheList arenaCaches() { return {&server_biwuDB, &server_pvpRecordDB}; }
