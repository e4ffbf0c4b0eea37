// The caches of the welfare buildings.
#include "game/serverDB/welfare.h"

#include "game/serverDB/all.h"

ServerCache<WelfareRecord> server_CorpsScienceUpDate;
ServerCache<TreeHarvestRecord> server_CorpsTreeDB;
ServerCache<Count> server_CorpsScienceDonate;

CacheList welfareCaches() {
    return {&server_CorpsScienceUpDate, &server_CorpsTreeDB, &server_CorpsScienceDonate};
}
