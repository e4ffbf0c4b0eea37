// The features whose caches there are.
#include "game/serverDB/all.h"

void resetCaches() {
    for (auto list : {
             arenaCaches,
             dobkCaches,
             dungeonCaches,
             equipCaches,
             generalCaches,
             itemCaches,
             lordCaches,
             luckydrawCaches,
             mailCaches,
             matrixCaches,
             rankCaches,
             shopCaches,
             signinCaches,
             vipCaches,
         })
        for (AnyCache* cache : list()) cache->reset();
}
