// The caches of the spirit beasts.
#include "game/serverDB/spirit.h"

#include "game/serverDB/all.h"

ServerCache<std::vector<BeastPrestige>> server_AniPerstigeDB;
ServerCache<BeastInfoRecord> server_AniInfoDB;
ServerCache<Count> server_AniCurPer;
ServerCache<std::vector<GarrisonEntry>> server_AniQueryInfo;
ServerCache<std::vector<RankMatrixEntry>> server_AniBHMRobot;

CacheList spiritCaches() {
    return {&server_AniPerstigeDB, &server_AniInfoDB, &server_AniCurPer, &server_AniQueryInfo,
            &server_AniBHMRobot};
}
