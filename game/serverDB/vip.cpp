// The VIP caches.
#include "game/serverDB/vip.h"

ServerCache<VIPRewardStatus> server_VIPRewardStatusDB;
ServerCache<Count> server_BuyVIP;
