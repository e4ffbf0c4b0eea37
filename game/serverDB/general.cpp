// The generals' cache.
#include "game/serverDB/general.h"

#include "game/serverDB/all.h"

ServerCache<GridList<GeneralRecord>> server_generalDB;

CacheList generalCaches() { return {&server_generalDB}; }
