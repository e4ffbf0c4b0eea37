// The shops' caches.
#include "game/serverDB/shop.h"

ServerCache<ShopRecord> server_shopDB;
ServerCache<SecretShop> server_ShopOpenDB;
