// The lord's rank is looked up in the member list on every call, so it is as current as that list.
#include "game/Main/Corps/CorpsData.h"

#include <algorithm>

#include "game/Network/PacketManage.h"
#include "game/serverDB/DataTable.h"

namespace legion {

bool isSelf(PlayerId player) { return player == PacketManage::current().player; }

CorpsOfficial n_GolbPosition() {
    auto self = std::ranges::find_if(*server_CorpsMember, isSelf, &CorpsMemberRecord::userID);
    return self == server_CorpsMember->end() ? CorpsOfficial::Member : self->position;
}

int GetScienceLevel(Science_Type type) { return nthOrEmpty(*server_ScienceLevelDB, type).m_nLevel; }

ImageId GetIconByLegio(int number) { return table("legioicon").getDataById(number).id<ImageId>("iconid"); }

std::vector<ImageId> pickableIcons(int perRow) {
    std::vector<ImageId> icons;
    for (TableRow row : table("legioicon").rows()) icons.push_back(row.id<ImageId>("iconid"));
    icons.resize(icons.size() / perRow * perRow);
    return icons;
}

ConsumeId GetCorpsCamp() { return ConsumeId(globalParameter("CorpsCamp", 1)); }

int treeAge(Count nCurCount, Count nMaxLimite) {
    constexpr int oldest = 4;
    if (nMaxLimite <= 0) return 0;
    double percent = 100. * double(nCurCount) / double(nMaxLimite);
    // `ShenShuArt` has five thresholds. The first is skipped: the tree looks the same below and above it.
    int age = 0;
    while (age < oldest && percent >= double(globalParameter("ShenShuArt", age + 2))) ++age;
    return age;
}

} // namespace legion
