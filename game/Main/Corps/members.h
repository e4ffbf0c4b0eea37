// The second page of the legion's panel: its members in one of three orders. A tap on one opens his card, a
// button the list of those who have applied.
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

    /// Begins anew, with who was there last.
    void open();

private:
    void sort(C_MemberStatus by);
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
