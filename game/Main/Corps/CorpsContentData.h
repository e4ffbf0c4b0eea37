// The ranks within a legion: their names, rights and number of holders, and the order of the member list. The
// built-in server uses the same rules.
#pragma once

#include <string_view>
#include <vector>

#include "game/serverDB/corps.h"

namespace legion {

/// The name of a rank, from "将军" to "帮众".
std::string_view nameOf(CorpsOfficial position);

enum class Right {
    Icon,
    Admission, ///< to change whom the legion admits, and from which level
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
/// The rights of a rank, as texts for the player.
std::vector<std::string_view> GetOfficalControl(CorpsOfficial position);
/// Whether a member of rank `viewer` can choose `post` in the appointments popup. The server decides whether
/// the appointment is allowed.
bool canChoosePost(CorpsOfficial viewer, CorpsOfficial post);

/// How many members a legion may have at a level of the technology E_SCIENCE_TYPE_CORPS_MEMBER; 0 if there is
/// no such level.
Count GetTotalLimitNum(int memberLevel);
/// How many members may hold an officer's post at a level of E_SCIENCE_TYPE_CORPS_OFFICER.
Count GetOfficalLimitNum(CorpsOfficial post, int officerLevel);

/// How many members hold each post.
struct Officers {
    int numGeneral = 0, numUnGeneral = 0, numHua = 0, numShengnv = 0;
};
Officers countOfficers(const std::vector<CorpsMemberRecord>& members);

/// A number of members, which starts at 1 for the founder. GetPeopleNum() adds `count` to it and returns the
/// sum, which no screen shows.
class PeopleCounter {
public:
    int GetPeopleNum(int count) { return people += count; }

private:
    int people = 1;
};

enum C_MemberStatus { C_MemberLastTime = 1, C_MemberWeekContribute, C_MemberTotalContribute };
/// The value that `order` compares.
Count sortValue(const CorpsMemberRecord& member, C_MemberStatus order);
/// The members in this order, the largest value first.
std::vector<CorpsMemberRecord> sortedBy(std::vector<CorpsMemberRecord> members, C_MemberStatus order);

} // namespace legion
