// Functions of the mailbox, the sign-in and the chat that nothing uses at present.
#pragma once

#include <memory>
#include <vector>

#include "engine/node.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/mail.h"
#include "game/serverDB/notice.h"

namespace mail {

/// Sorts the mails and drops the last ones if there are more than `capacity`. The server is not notified.
std::vector<MailRecord> SystemAutoDelete(std::vector<MailRecord> mails, std::size_t capacity);
/// Sorts mails by `Status` or by `Type`.
std::vector<MailRecord> sortedBy(std::vector<MailRecord> mails, int MailRecord::* field, bool descending);
/// The sum of each currency in all mails of type 2.
std::vector<CoinAmount> rewardSummary(const std::vector<MailDetailRecord>& mails);

} // namespace mail

namespace signin {

// These functions save and read a value on the device.
void SaveLuxuryIsFirst(bool first);
bool GetLuxuryIsFirst();

struct DailyReward {
    ThingInfo what;
    Count count = 0;
};
/// For rewards 13001 to 13004: the first item. For all other rewards: the first currency.
DailyReward GetDailySignInDB(RewardId reward);

} // namespace signin

namespace chat {

/// An emoji keyboard without emojis or working keys. A tap above it closes it. The caller has to show it.
std::unique_ptr<engine::Node> CreateFaceLayer();

} // namespace chat

/// The row of `announcementquote` that belongs to this notice.
TableRow GetNitoceTriByID(NoticeId notice);
