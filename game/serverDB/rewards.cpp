// The caches of what may be claimed.
#include "game/serverDB/rewards.h"

#include "game/serverDB/all.h"

ServerCache<SignIn> server_SignInReward;
ServerCache<VIPRewards> server_VIPRewardStatusDB;
ServerCache<LuckyDraw> server_LuckyDrawItemDB;
ServerCache<Count> server_BuyVIP;

CacheList rewardsCaches() {
    return {&server_SignInReward, &server_VIPRewardStatusDB, &server_LuckyDrawItemDB, &server_BuyVIP};
}
