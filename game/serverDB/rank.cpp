// The caches of the ranking lists.
#include "game/serverDB/rank.h"

ServerCache<RankList> server_rankDB;
ServerCache<std::vector<RankMatrixEntry>> server_rankMatrixDB;
