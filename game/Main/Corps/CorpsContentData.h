// The order within a legion: what each rank is called and may do, how many may hold it, and how members are
// listed. The server decides by the same rules.
#pragma once

#include <string_view>
#include <vector>

#include "game/serverDB/corps.h"

namespace legion {

/// "将军" … "帮众".
std::string_view nameOf(CorpsOfficial position);

enum class Right {
    Icon,
    Admission, ///< the level that is needed too
    Notice,
    Brief,
    Applications,
    Expel,
    Research,
    Fund,
    HandOver,
    AppointDeputy,
    AppointSaintess,
    AppointProtector,
    Disband,
    Leave,
};
bool may(CorpsOfficial position, Right right);
/// The rights of a rank in words.
std::vector<std::string_view> GetOfficalControl(CorpsOfficial position);
/// Whether the appointments offer a post to one of this rank. Whether he gets his way, the server says.
bool offered(CorpsOfficial viewer, CorpsOfficial post);

/// How many members a legion may have, by the level of that technology; 0 for a level that there is not.
Count GetTotalLimitNum(int memberLevel);
/// How many may hold an officer's post, by the level of the officers' technology.
Count GetOfficalLimitNum(CorpsOfficial post, int officerLevel);

/// How many hold each post.
struct Officers {
    int numGeneral = 0, numUnGeneral = 0, numHua = 0, numShengnv = 0;
};
Officers countOfficers(const std::vector<CorpsMemberRecord>& members);

/// Counts those who are let in, beginning with the founder.
class PeopleCounter {
public:
    int GetPeopleNum(int count) { return people += count; }

private:
    int people = 1;
};

enum C_MemberStatus { C_MemberLastTime = 1, C_MemberWeekContribute, C_MemberTotalContribute };
/// The figure that a list is sorted by, and the members with the largest one first.
Count figureOf(const CorpsMemberRecord& member, C_MemberStatus order);
std::vector<CorpsMemberRecord> sortedBy(std::vector<CorpsMemberRecord> members, C_MemberStatus order);

} // namespace legion
