// The caches of the prison.
#include "game/serverDB/prison.h"

ServerCache<PrisonGrid> server_GetPrisonGridInfo;
ServerCache<PrisonItemRecord> server_GetPrisonItemInfo;
ServerCache<PrisonItemUseRecord> server_UsePrisonItem;
ServerCache<PrisonBox> server_GetPrisonBoxInfo;
ServerCache<std::vector<CatchRecord>> server_CatchListDB;
