// The chat's caches. Only the last message is cached; game/Main/Chat/ChatData.h keeps the history.
#include "game/serverDB/chat.h"

ServerCache<ChatRecord> server_ChatDB;
ServerCache<GamerInfo> server_GamerInfoDB;
