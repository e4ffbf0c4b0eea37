// The features whose caches there are.
#include "game/serverDB/all.h"

void resetCaches() {
    for (auto list : {
             arenaCaches,   chatCaches,      corpsCaches,   dobkCaches,   dormantCaches,   dungeonCaches,
             equipCaches,   generalCaches,   itemCaches,    lordCaches,   luckydrawCaches, mailCaches,
             matrixCaches,  mercenaryCaches, missionCaches, noticeCaches, prisonCaches,    rankCaches,
             scienceCaches, shopCaches,      siegeCaches,   signinCaches, spiritCaches,    vipCaches,
             warCaches,     welfareCaches,
         })
        for (AnyCache* cache : list()) cache->reset();
}
