// The shops' caches.
#include "game/serverDB/shop.h"

#include "game/serverDB/all.h"

ServerCache<ShopRecord> server_shopDB;
ServerCache<SecretShop> server_ShopOpenDB;

CacheList shopCaches() { return {&server_shopDB, &server_ShopOpenDB}; }
