// One list of all caches, so that they can be emptied together. Each feature lists its own.
#pragma once

#include <vector>

#include "game/serverDB/cache.h"

using CacheList = std::vector<AnyCache*>;

CacheList arenaCaches();
CacheList chatCaches();
CacheList corpsCaches();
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
CacheList mercenaryCaches();
CacheList missionCaches();
CacheList noticeCaches();
CacheList prisonCaches();
CacheList rankCaches();
CacheList scienceCaches();
CacheList shopCaches();
CacheList siegeCaches();
CacheList signinCaches();
CacheList spiritCaches();
CacheList vipCaches();
CacheList warCaches();
CacheList welfareCaches();

/// Forgets everything: another lord is about to log in.
void resetCaches();
