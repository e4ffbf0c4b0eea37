// The lord's mailbox, and the mail that was opened last.
#pragma once

#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/gains.h"

using MailId = Id<struct MailKind>;

struct MailRecord {
    MailId ID;
    int Type = 0;
    int Status = 0; ///< 1 unread, 2 read; a mail with an unclaimed reward counts as unread
    ImageId ResIMG;
    int hasReward = 0;
    Count Time = 0;
    std::string Title, SenderName;
};
template <>
inline constexpr auto wire<MailRecord> =
    fields<&MailRecord::ID, &MailRecord::Type, &MailRecord::Status, &MailRecord::ResIMG,
           &MailRecord::hasReward, &MailRecord::Time, &MailRecord::Title, &MailRecord::SenderName>;

struct Mails : std::vector<MailRecord> {
    bool JudgeUnReadMail() const;
};

struct MailDetailRecord {
    MailId ID;
    int Type = 0;
    Count Time = 0;
    std::string Title, SenderName;
    std::string Content; ///< with markup
    int hasReward = 0;
    std::vector<CoinAmount> RewardCoin;
    std::vector<ItemAmount> RewardItem;
};
template <>
inline constexpr auto wire<MailDetailRecord> =
    fields<&MailDetailRecord::ID, &MailDetailRecord::Type, &MailDetailRecord::Time, &MailDetailRecord::Title,
           &MailDetailRecord::SenderName, &MailDetailRecord::Content, &MailDetailRecord::hasReward,
           &MailDetailRecord::RewardCoin, &MailDetailRecord::RewardItem>;

extern ServerCache<Mails> server_mailDB;
extern ServerCache<MailDetailRecord> server_mailInfoDB;
/// The mail whose reward was claimed last; the server has deleted it.
extern ServerCache<MailId> server_mailDeleteDB;
