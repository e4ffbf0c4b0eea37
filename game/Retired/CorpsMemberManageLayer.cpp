// The legion's earlier list of members. It uses the current sort orders, popups and requests.
#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/icons.h"
#include "game/Common/tabs.h"
#include "game/Main/Corps/CorpsApplyListLayer.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsTipLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/emblems.h"
#include "game/Main/Corps/settings.h"
#include "game/Network/packet/corps.h"
#include "game/Retired/screens.h"
#include "game/serverDB/lord.h"

using namespace engine;
using namespace legion;

namespace retired {

namespace {

constexpr int applicantsTag = 102;

class CorpsMemberInfoLayer : public Screen {
public:
    CorpsMemberInfoLayer() : Screen("Image/Corps_MemberList.json") {
        onTap("Button_return", [this] { remove(); });
    }
};

class CorpsMemberManageLayer : public CorpsMemberInfoLayer {
public:
    explicit CorpsMemberManageLayer(C_MemberStatus first) {
        onTap("Button_ApplyList",
              [this] { showPopup<CorpsApplyListLayer>(life, applicantsTag, admitted, askAgain); });
        onTap("Button_InvMember", [this] { offerToDisband(life); });
        onTap("Button_leave", [this] { LeaveCorps(life); });
        life.keep(server_CorpsMember.changed.listen([this](Change) { showMembers(); }));
        life.keep(server_mainDB.changed.listen([this](Change) {
            if (!server_mainDB->nCorps) remove();
        }));
        tabs.choose(first - C_MemberLastTime);
    }

private:
    static void askAgain() { Packet_CorpsGetMemList.send({}); }

    void showMembers() {
        setNumber("Label_Member", std::ssize(*server_CorpsMember));
        setText(
            "Label_6", fmt::format("/{}", GetTotalLimitNum(GetScienceLevel(E_SCIENCE_TYPE_CORPS_MEMBER))));
        for (const CorpsMemberRecord& member : *server_CorpsMember) {
            if (!isSelf(member.userID)) continue;
            setShown("Button_ApplyList", member.position != CorpsOfficial::Member);
            setShown("Button_InvMember", member.position == CorpsOfficial::Leader);
            setShown("Button_leave", member.position != CorpsOfficial::Leader);
        }
        rows.fill(sortedBy(*server_CorpsMember, order),
                  [this](View row, const CorpsMemberRecord& member) { drawMember(row, member); });
    }

    void drawMember(View row, const CorpsMemberRecord& member) {
        constexpr std::string_view captions[] = {"最后上线时间:", "最近七日贡献:", "总贡献:"};
        row.setIcon("Image_iconID", headOf(member.faceID));
        row.setNumber("Label_Level", member.level);
        row.setText("Label_Name", member.name, 280);
        row.setText("Label_guanzhi", nameOf(member.position));
        row.setText("Label_switch", captions[order - C_MemberLastTime]);
        row.setText("Label_data", order == C_MemberLastTime ? lastSeen(GetDate(member.lastTime), GetCurDate())
                                                            : std::to_string(sortValue(member, order)));
        row.onTap(
            "Image_click", [this, member] { CreatePositionLayer(life, member, {askAgain, [] {}}); }, false);
    }

    C_MemberStatus order = C_MemberLastTime;
    PeopleCounter admitted;
    CellList rows{widget<ListView>("ListView_MemInfo"), "Corps_MemberListRow"};
    Tabs tabs{
        {&widget("CheckBox_Time"), &widget("CheckBox_WeekContribute"), &widget("CheckBox_TotallContribute")},
        [this](int tab) {
            order = C_MemberStatus(C_MemberLastTime + tab);
            showMembers();
            rows.scrollTo(0);
        }};
};

} // namespace

void CreateMemberLayer(C_MemberStatus tab) { PushUILayer<CorpsMemberManageLayer>(layerCorpsMemberTag, tab); }

void ShowMemberLayer() { PushUILayer<CorpsMemberInfoLayer>(layerCorpsMemberTag); }

} // namespace retired
