// The tavern's cache.
#include "game/serverDB/luckydraw.h"

ServerCache<LuckyDraw> server_LuckyDrawItemDB;
