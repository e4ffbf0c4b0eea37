// The mailbox shows its own copy of the list, so that a mail keeps its place after it was read. The list is
// sorted again only when a mail is added, removed or closed with its button. The red dot in the city depends
// on the cache, so the list is requested again whenever the player has read a mail or claimed its reward.
#include "game/Main/Mail/MailLayer.h"

#include <algorithm>

#include "game/Base/services.h"
#include "game/Common/icons.h"
#include "game/Main/Mail/MailContentLayer.h"
#include "game/Main/Mail/MailLogic.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Network/packet/mail.h"

namespace mail {

MailLayer::MailLayer() : Screen("MailLayer"), mails(SortMailList(*server_mailDB)) {
    onTap("mailChild_Back", [this] { remove(); });
    life.keep(server_mailDB.changed.listen([this](Change) { followList(); }));
    createMainBtnLayer(*this);
    UpdateListItem();
}

/// Replaces the rows only if mails were added or removed. Otherwise a mail that was just read would move.
void MailLayer::followList() {
    auto known = [this](const MailRecord& mail) {
        return std::ranges::find(mails, mail.ID, &MailRecord::ID) != mails.end();
    };
    auto fresh = SortMailList(*server_mailDB);
    if (fresh.size() == mails.size() && std::ranges::all_of(fresh, known)) return;
    mails = std::move(fresh);
    UpdateListItem();
}

void MailLayer::UpdateListItem() {
    setShown("Label_Empty", mails.empty());
    rows.fill(mails, [this](View row, const MailRecord& mail) { drawMail(row, mail); });
}

void MailLayer::drawMail(View row, const MailRecord& mail) {
    constexpr float titleRoom = 520, senderRoom = 300;
    row.setText("MailItem_Title", shortened(mail.Title), titleRoom);
    row.setText("MailItem_Sender", shortened(mail.SenderName), senderRoom);
    row.setText("MailItem_Date", DateFormatConversion(GetDate(mail.Time)));
    row.setIcon("Image_MailHead", mail.ResIMG);
    row.setShown("MailItem_Gift", mail.hasReward);
    row.setShown("MailItem_Logo", !mail.hasReward);
    row.setGrey(mail.Status == statusRead && !mail.hasReward);
    row.onTap("mail_Item", [this, id = mail.ID] { open(id); }, false);
}

void MailLayer::open(MailId id) {
    auto read = [this] {
        createMailContentLayer(life, *server_mailInfoDB, [this, mail = *server_mailInfoDB](bool changed) {
            closed(mail, changed);
        });
    };
    // If the server has deleted the mail meanwhile, the list is out of date.
    Packet_GetMailInfo.ask(life, {id}, read, [](int) { Packet_GetMailList.send({}); });
}

void MailLayer::closed(const MailDetailRecord& mail, bool changed) {
    auto listed = std::ranges::find(mails, mail.ID, &MailRecord::ID);
    bool justRead = listed != mails.end() && listed->Status != statusRead && !listed->hasReward;
    if (!justRead && !changed) return;
    if (justRead) listed->Status = statusRead;
    if (changed && mail.hasReward == 1) {
        std::erase_if(mails, [](const MailRecord& one) { return one.ID == *server_mailDeleteDB; });
        createTimeLayer("领取成功,恭喜您");
    }
    if (changed) mails = SortMailList(std::move(mails));
    Packet_GetMailList.send({});
    UpdateListItem();
}

} // namespace mail
