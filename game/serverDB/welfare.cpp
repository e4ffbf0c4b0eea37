// The caches of the welfare buildings.
#include "game/serverDB/welfare.h"

static struct {
    ServerCache<WelfareRecord> tree, messHall, charity;
} server_CorpsScienceUpDate;
ServerCache<TreeHarvestRecord> server_CorpsTreeDB;
ServerCache<Count> server_CorpsScienceDonate;

ServerCache<WelfareRecord>& GetScienceUpdate(Science_Type building) {
    auto& [tree, messHall, charity] = server_CorpsScienceUpDate;
    return building == E_SCIENCE_TYPE_CORPS_TREE ? tree
           : building == E_SCIENCE_TYPE_CORPS_MESS
               ? messHall
               : charity;
}
