// The list keeps its scroll position when the cache changes, for example after an appointment. Only a new
// sort order scrolls back to the top.
#include "game/Main/Corps/members.h"

#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsApplyListLayer.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsTipLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/emblems.h"
#include "game/Network/packet/corps.h"

using namespace engine;

namespace legion {

namespace {

constexpr int applicantsTag = 102;

struct Wording {
    std::string_view header, caption;
};
Wording wordingOf(C_MemberStatus order) {
    if (order == C_MemberLastTime) return {"最后上线时间", "最后上线时间："};
    if (order == C_MemberWeekContribute) return {"军团七日贡献", "最近七天贡献："};
    return {"军团总贡献", "总贡献："};
}

/// The popup with the sort orders. It replaces the sort button while it is open, and closes only when an
/// order is chosen.
class SortChooser : public Popup {
public:
    SortChooser(Life& opener, std::function<void(C_MemberStatus)> chosen)
        : Popup(opener, "Image/CorpsSetMemItem.json") {
        auto choice = [this, chosen](C_MemberStatus order) {
            return [this, chosen, order] {
                remove();
                chosen(order);
            };
        };
        onTap("Button_time", choice(C_MemberLastTime));
        onTap("Button_week", choice(C_MemberWeekContribute));
        onTap("Button_total", choice(C_MemberTotalContribute));
    }
};

} // namespace

MembersPage::MembersPage(View page, Life& panel, std::function<void()> closePanel)
    : View(page), life(panel), closePanel(std::move(closePanel)) {
    onTap("Image_switch", [this] {
        if (showPopup<SortChooser>(life, layerMerInfo_Tag, [this](C_MemberStatus by) { sort(by); }))
            setShown("Image_switch", false);
    });
    onTap("Button_apply", [this] {
        showPopup<CorpsApplyListLayer>(life, applicantsTag, admitted, [this] { loadDataFromServer(); });
    });
    auto update = [this](Change) {
        if (node().visible) showMembers();
    };
    life.keep(server_CorpsMember.changed.listen(update));
    life.keep(server_ScienceLevelDB.changed.listen(update)); // the limit of members depends on it
}

void MembersPage::open() { sort(C_MemberLastTime); }

void MembersPage::sort(C_MemberStatus by) {
    order = by;
    setShown("Image_switch", true);
    setText("Label_first", wordingOf(order).header);
    rows.fill(0, {});
    loadDataFromServer();
}

void MembersPage::loadDataFromServer() {
    Packet_CorpsGetMemList.ask(life, {});
    GetConteobile();
}

void MembersPage::showMembers() {
    Count most = GetTotalLimitNum(GetScienceLevel(E_SCIENCE_TYPE_CORPS_MEMBER));
    setText("Label_menNum", fmt::format("{}/{}", server_CorpsMember->size(), most));
    rows.fill(sortedBy(*server_CorpsMember, order),
              [this](View row, const CorpsMemberRecord& member) { drawMember(row, member); });
}

void MembersPage::drawMember(View row, const CorpsMemberRecord& member) {
    constexpr float nameRoom = 220;
    row.setIcon("Image_iconID", headOf(member.faceID));
    row.setNumber("Label_Level", member.level);
    row.setText("Label_Name", member.name, nameRoom);
    row.setText("Label_guanzhi", nameOf(member.position));
    row.setColour("Label_guanzhi", colourOf(member.position));
    row.setText("Label_switch", wordingOf(order).caption);
    if (order == C_MemberLastTime)
        row.setText("Label_data", lastSeen(GetDate(member.lastTime), GetCurDate()));
    else
        row.setNumber("Label_data", sortValue(member, order));
    if (isSelf(member.userID)) row.setPicture("Image_click", "kit/row-chosen");
    auto showCard = [this, member] {
        CreatePositionLayer(life, member, {[this] { loadDataFromServer(); }, closePanel});
    };
    row.onTap("Image_click", showCard, false);
}

} // namespace legion
