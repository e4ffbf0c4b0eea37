// The caches of the ranking lists.
#include "game/serverDB/rank.h"

#include "game/serverDB/all.h"

ServerCache<RankList> server_rankDB;
ServerCache<std::vector<RankMatrixEntry>> server_rankMatrixDB;

CacheList rankCaches() { return {&server_rankDB, &server_rankMatrixDB}; }
