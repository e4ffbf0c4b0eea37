// The caches of the mercenary camp.
#include "game/serverDB/mercenary.h"

#include "game/serverDB/all.h"

ServerCache<std::vector<MercenaryRecord>> server_MercenaryInfoDB;
ServerCache<MercenaryCandidates> server_MercenaryRobotDB;
ServerCache<MercenaryCampRecord> server_MercenaryCampInfo;

CacheList mercenaryCaches() {
    return {&server_MercenaryInfoDB, &server_MercenaryRobotDB, &server_MercenaryCampInfo};
}
