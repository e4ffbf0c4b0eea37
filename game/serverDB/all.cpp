// The features whose caches there are.
#include "game/serverDB/all.h"

void resetCaches() {
    for (auto list : {bagCaches, generalCaches, lordCaches, matrixCaches, shopCaches})
        for (AnyCache* cache : list()) cache->reset();
}
