// The features whose caches there are.
#include "game/serverDB/all.h"

void resetCaches() {
    for (auto list : {
             dungeonCaches,
             equipCaches,
             generalCaches,
             itemCaches,
             lordCaches,
             mailCaches,
             matrixCaches,
             shopCaches,
             signinCaches,
             vipCaches,
         })
        for (AnyCache* cache : list()) cache->reset();
}
