// The lord's mailbox.
#pragma once

#include <string>
#include <vector>

#include "game/Network/wire.h"
#include "game/serverDB/cache.h"

struct MailRecord {
    Count ID = 0;
    int Type = 0;
    int Status = 0; ///< 1 unread, 2 read; a mail whose reward was not drawn counts as unread
    ImageId ResIMG;
    int hasReward = 0;
    Count Time = 0;
    std::string Title, SenderName;
};
template <>
inline constexpr auto wire<MailRecord> =
    std::tuple{&MailRecord::ID, &MailRecord::Type, &MailRecord::Status, &MailRecord::ResIMG,
               &MailRecord::hasReward, &MailRecord::Time, &MailRecord::Title, &MailRecord::SenderName};

struct Mails : std::vector<MailRecord> {
    bool JudgeUnReadMail() const;
};

extern ServerCache<Mails> server_mailDB;
