// The VIP caches.
#include "game/serverDB/vip.h"

#include "game/serverDB/all.h"

ServerCache<VIPRewardStatus> server_VIPRewardStatusDB;
ServerCache<Count> server_BuyVIP;

CacheList vipCaches() { return {&server_VIPRewardStatusDB, &server_BuyVIP}; }
