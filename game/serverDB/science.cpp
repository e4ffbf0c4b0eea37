// The caches of the legion's technologies.
#include "game/serverDB/science.h"

ServerCache<std::vector<ScienceRecord>> server_ScienceLevelDB;
ServerCache<ScienceLevelUp> server_ScienceLevelUpDB;
ServerCache<ScienceAsset> server_ScienceAssetDB;
ServerCache<Count> server_CorpsScienceUpDB;
ServerCache<Count> server_ScienceSpeedUp;

std::string_view GetScienceUpFailedName(Science_Type type) {
    static constexpr std::string_view names[] = {
        "大本营科技",   "成员上限科技", "官员上限科技", "军团食堂科技", "军团慈善科技", "军团商店科技",
        "军团佣兵科技", "军团灵兽科技", "任务事件科技", "随机事件科技", "牢房科技"};
    return type < 1 || std::size_t(type) > std::size(names) ? "" : names[type - 1];
}
