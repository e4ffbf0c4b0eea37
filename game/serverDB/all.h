// One list of all caches, so that they can be emptied together. Each feature lists its own.
#pragma once

#include <vector>

#include "game/serverDB/cache.h"

using CacheList = std::vector<AnyCache*>;

CacheList arenaCaches();
CacheList chatCaches();
CacheList dobkCaches();
CacheList dormantCaches();
CacheList dungeonCaches();
CacheList equipCaches();
CacheList generalCaches();
CacheList itemCaches();
CacheList lordCaches();
CacheList luckydrawCaches();
CacheList mailCaches();
CacheList matrixCaches();
CacheList missionCaches();
CacheList noticeCaches();
CacheList rankCaches();
CacheList shopCaches();
CacheList signinCaches();
CacheList vipCaches();

/// Forgets everything: another lord is about to log in.
void resetCaches();
