// What mailbox, sign-in and chat can do and no screen asks for.
#pragma once

#include <memory>
#include <vector>

#include "engine/node.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/mail.h"
#include "game/serverDB/notice.h"

namespace mail {

/// The mails that a box of this size keeps, in their order: those at its end go. Nobody is told.
std::vector<MailRecord> SystemAutoDelete(std::vector<MailRecord> mails, std::size_t capacity);
/// By `Status` or by `Type`.
std::vector<MailRecord> sortedBy(std::vector<MailRecord> mails, int MailRecord::*field, bool descending);
/// What the mails of type 2 bring together, a line for each currency.
std::vector<CoinAmount> rewardSummary(const std::vector<MailDetailRecord>& mails);

} // namespace mail

namespace signin {

// Kept on the device.
void SaveLuxuryIsFirst(bool first);
bool GetLuxuryIsFirst();

struct DailyReward {
    Thing what;
    Count count = 0;
};
/// The first item of the rewards 13001 to 13004, and the first currency of any other.
DailyReward GetDailySignInDB(RewardId reward);

} // namespace signin

namespace chat {

/// The keyboard of faces without faces or working keys; a tap above it closes it. It is not shown yet.
std::unique_ptr<engine::Node> CreateFaceLayer();

} // namespace chat

/// One of the events that the servers announce with a notice: a row of `announcementquote`.
TableRow GetNitoceTriByID(NoticeId notice);
