// The caches of the prison.
#include "game/serverDB/prison.h"

#include "game/serverDB/all.h"

ServerCache<PrisonGrid> server_GetPrisonGridInfo;
ServerCache<PrisonItemRecord> server_GetPrisonItemInfo;
ServerCache<PrisonItemUseRecord> server_UsePrisonItem;
ServerCache<PrisonBox> server_GetPrisonBoxInfo;
ServerCache<std::vector<CatchRecord>> server_CatchListDB;

CacheList prisonCaches() {
    return {&server_GetPrisonGridInfo, &server_GetPrisonItemInfo, &server_UsePrisonItem,
            &server_GetPrisonBoxInfo, &server_CatchListDB};
}
