// The bag's caches.
#include "game/serverDB/bag.h"

#include "game/serverDB/all.h"

ServerCache<GridList<ItemRecord>> server_itemDB;
ServerCache<GridList<EquipRecord>> server_equipDB;

CacheList bagCaches() { return {&server_itemDB, &server_equipDB}; }
