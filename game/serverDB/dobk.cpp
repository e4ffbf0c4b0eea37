// The caches of plunder.
#include "game/serverDB/dobk.h"

ServerCache<Dobk> server_dobkDB;
ServerCache<std::vector<DobkRivalRecord>> server_dobkEnemyListDB;
ServerCache<std::vector<DobkTryRecord>> server_dobkResultData;
ServerCache<DobkBox> server_dobkOpenBox;
