// The features whose caches there are.
#include "game/serverDB/all.h"

void resetCaches() {
    for (auto list : {
             dungeonCaches,
             equipCaches,
             generalCaches,
             itemCaches,
             lordCaches,
             matrixCaches,
             shopCaches,
         })
        for (AnyCache* cache : list()) cache->reset();
}
