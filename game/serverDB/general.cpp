// The cache of the generals.
#include "game/serverDB/general.h"

#include "game/serverDB/all.h"

ServerCache<Generals> server_generalDB;

CacheList generalCaches() { return {&server_generalDB}; }
