// Keeps the list of all caches. Each adds itself when it is constructed.
#include "game/serverDB/cache.h"

static std::vector<AnyCache*>& all() {
    static std::vector<AnyCache*> caches;
    return caches;
}

AnyCache::AnyCache(ClearOn clearOn) : clearOn(clearOn) { all().push_back(this); }
AnyCache::~AnyCache() { std::erase(all(), this); }

void resetCaches(ClearOn event) {
    for (AnyCache* cache : all())
        if (cache->clearOn >= event) cache->reset();
}
