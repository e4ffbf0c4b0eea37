// The chat's caches. They hold only the last message; game/Main/Chat/ChatData.h keeps the history.
#include "game/serverDB/chat.h"

ServerCache<ChatRecord> server_ChatDB;
ServerCache<GamerInfo> server_GamerInfoDB;
