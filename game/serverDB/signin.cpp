// The sign-in cache.
#include "game/serverDB/signin.h"

ServerCache<SignIn> server_SignInReward;
