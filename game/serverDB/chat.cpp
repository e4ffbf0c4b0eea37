// The chat's caches. What was said before is kept by those who show it.
#include "game/serverDB/chat.h"

#include "game/serverDB/all.h"

ServerCache<ChatRecord> server_ChatDB;
ServerCache<GamerInfo> server_GamerInfoDB;

CacheList chatCaches() { return {&server_ChatDB, &server_GamerInfoDB}; }
