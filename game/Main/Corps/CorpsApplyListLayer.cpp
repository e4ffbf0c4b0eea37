// To answer all applicants at once, the screen sends one request for each and then reloads the list. The
// server replies in order, so the new list already takes the answers into account.
#include "game/Main/Corps/CorpsApplyListLayer.h"

#include "game/Common/icons.h"
#include "game/Main/Corps/emblems.h"
#include "game/Network/packet/corps.h"

namespace legion {

CorpsApplyListLayer::CorpsApplyListLayer(Life& opener, PeopleCounter& admitted, std::function<void()> closed)
    : Popup(opener, "Image/CorpsApplyList.json", "Image_Bg"), admitted(admitted) {
    onTap("Button_Retuen", [this, closed] {
        remove();
        closed();
    });
    onTap("Button_certain", [this] { answerAll(true); });
    onTap("Button_cancel", [this] { answerAll(false); });
    life.keep(
        server_CorpsGetListDB.changed.listen([this](Change) { show(server_CorpsGetListDB->received); }));
    load();
}

void CorpsApplyListLayer::load() {
    Packet_CorpsGetList.ask(life, {Applications::Received}, [this] {
        if (pending.empty()) createTimeLayer("目前没有申请的玩家");
    });
}

void CorpsApplyListLayer::show(std::vector<CorpsApplicant> applicants) {
    setShown("Label_empty", applicants.empty());
    if (applicants == pending) return; // redrawn rows would ignore taps until the player pauses
    pending = std::move(applicants);
    rows.fill(pending, [this](View row, const CorpsApplicant& one) { drawApplicant(row, one); });
}

void CorpsApplyListLayer::drawApplicant(View row, const CorpsApplicant& applicant) {
    constexpr float nameRoom = 230;
    row.setIcon("Image_iconID", headOf(applicant.faceID));
    row.setNumber("Label_Level", applicant.level);
    row.setText("Label_Name", applicant.name, nameRoom);
    row.setNumber("Label_guanzhi", applicant.power);
    row.onTap("Button_refuse", [this, id = applicant.userID] { answer(id, false); });
    row.onTap("Button_accept", [this, id = applicant.userID] { answer(id, true); });
}

void CorpsApplyListLayer::answer(PlayerId applicant, bool accept) {
    // The row disappears before the server replies, so that the player can soon answer the next applicant.
    auto others = pending;
    std::erase_if(others, [applicant](auto& one) { return one.userID == applicant; });
    show(std::move(others));
    Packet_CorpsApplyOperator.ask(
        life, {applicant, accept},
        [this, accept] {
            if (accept) admitted.GetPeopleNum(++accepted);
            load();
        },
        [this](int) { show(server_CorpsGetListDB->received); });
}

void CorpsApplyListLayer::answerAll(bool accept) {
    if (pending.empty()) return;
    // A message keeps only one callback, so this function is not called for each applicant, but only once,
    // after the first request that succeeds.
    auto answered = [this, accept] {
        if (!accept) return createTimeLayer("已经全部拒绝");
        admitted.GetPeopleNum(++accepted);
    };
    auto all = pending;
    show({});
    for (const CorpsApplicant& one : all) Packet_CorpsApplyOperator.ask(life, {one.userID, accept}, answered);
    load();
}

} // namespace legion
