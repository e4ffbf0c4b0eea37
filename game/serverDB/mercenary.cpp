// The caches of the mercenary camp.
#include "game/serverDB/mercenary.h"

ServerCache<std::vector<MercenaryRecord>> server_MercenaryInfoDB;
ServerCache<MercenaryCandidates> server_MercenaryRobotDB;
ServerCache<MercenaryCampRecord> server_MercenaryCampInfo;
