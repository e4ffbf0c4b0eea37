// One list of all caches, so that they can be emptied together. Each feature lists its own.
#pragma once

#include <vector>

#include "game/serverDB/cache.h"

using CacheList = std::vector<AnyCache*>;

CacheList bagCaches();
CacheList generalCaches();
CacheList lordCaches();
CacheList matrixCaches();
CacheList shopCaches();

/// Forgets everything: another lord is about to log in.
void resetCaches();
