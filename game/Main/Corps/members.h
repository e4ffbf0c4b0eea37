// The second page of the legion's panel: the members, sorted in one of three ways. A tap on a member opens
// his card; a button opens the list of applicants.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Common/cells.h"
#include "game/Main/Corps/CorpsContentData.h"

namespace legion {

class MembersPage : View {
public:
    MembersPage(View page, Life& panel, std::function<void()> closePanel);
    MembersPage(const MembersPage&) = delete;

    /// Reloads the list, sorted by last login.
    void open();

private:
    void sort(C_MemberStatus by);
    /// Loads the list, and the legion's record, since its power is that of all members together.
    void loadDataFromServer();
    void showMembers();
    void drawMember(View row, const CorpsMemberRecord& member);

    Life& life;
    std::function<void()> closePanel;
    CellList rows{widget<engine::ListView>("ListView_item"), "CorpsSetMemberInfo"};
    C_MemberStatus order = C_MemberLastTime;
    PeopleCounter admitted;
};

} // namespace legion
