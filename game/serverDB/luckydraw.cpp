// The tavern's cache.
#include "game/serverDB/luckydraw.h"

#include "game/serverDB/all.h"

ServerCache<LuckyDraw> server_LuckyDrawItemDB;

CacheList luckydrawCaches() { return {&server_LuckyDrawItemDB}; }
