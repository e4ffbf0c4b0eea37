// The caches of plunder.
#include "game/serverDB/dobk.h"

#include "game/serverDB/all.h"

ServerCache<Dobk> server_dobkDB;
ServerCache<std::vector<DobkRivalRecord>> server_dobkEnemyListDB;
ServerCache<std::vector<DobkTryRecord>> server_dobkResultData;
ServerCache<DobkBox> server_dobkOpenBox;

CacheList dobkCaches() {
    return {&server_dobkDB, &server_dobkEnemyListDB, &server_dobkResultData, &server_dobkOpenBox};
}
