// The features whose caches there are.
#include "game/serverDB/all.h"

void resetCaches() {
    for (auto list : {
             arenaCaches,
             chatCaches,
             dobkCaches,
             dormantCaches,
             dungeonCaches,
             equipCaches,
             generalCaches,
             itemCaches,
             lordCaches,
             luckydrawCaches,
             mailCaches,
             matrixCaches,
             missionCaches,
             noticeCaches,
             rankCaches,
             shopCaches,
             signinCaches,
             vipCaches,
         })
        for (AnyCache* cache : list()) cache->reset();
}
