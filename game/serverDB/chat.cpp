// The chat's caches. What was said before is kept by those who show it.
#include "game/serverDB/chat.h"

ServerCache<ChatRecord> server_ChatDB;
ServerCache<GamerInfo> server_GamerInfoDB;
