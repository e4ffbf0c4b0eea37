// The VIP caches.
#include "game/serverDB/vip.h"

#include "game/serverDB/all.h"

ServerCache<VIPRewardStatus> server_VIPRewardStatusDB;

CacheList vipCaches() { return {&server_VIPRewardStatusDB}; }
