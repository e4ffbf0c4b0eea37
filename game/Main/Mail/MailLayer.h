// The mailbox. It opens without a request: the list came with the login, and pushes keep it up to date.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/serverDB/mail.h"

namespace mail {

class MailLayer : public Screen {
public:
    MailLayer();

private:
    void followList();
    void UpdateListItem();
    void drawMail(View row, const MailRecord& mail);
    void open(MailId id);
    void closed(const MailDetailRecord& mail, bool changed);

    std::vector<MailRecord> mails; ///< in the order of the rows, which differs from the cache's order
    CellList rows{widget<engine::ListView>("ListView_Mail"), "MailItemListLayer"};
};

} // namespace mail
