// The sign-in cache.
#include "game/serverDB/signin.h"

#include "game/serverDB/all.h"

ServerCache<SignIn> server_SignInReward;

CacheList signinCaches() { return {&server_SignInReward}; }
