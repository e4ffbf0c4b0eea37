// The caches of the spirit beasts.
#include "game/serverDB/spirit.h"

ServerCache<std::vector<BeastPrestige>> server_AniPerstigeDB;
ServerCache<BeastInfoRecord> server_AniInfoDB;
ServerCache<Count> server_AniCurPer;
ServerCache<std::vector<GarrisonEntry>> server_AniQueryInfo;
ServerCache<std::vector<RankMatrixEntry>> server_AniBHMRobot;
