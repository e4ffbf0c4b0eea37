// The order of mails in the mailbox, and how their texts are displayed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/clock.h"
#include "game/serverDB/mail.h"

namespace mail {

/// A mail's `Status`.
inline constexpr int statusUnread = 1, statusRead = 2;

/// Unread mails first, then those with rewards, then the newest. Mails with an unknown `Status` or
/// `hasReward` are left out.
std::vector<MailRecord> SortMailList(std::vector<MailRecord> mails);
/// A date as "2015-4-7".
std::string DateFormatConversion(const engine::Date& date);

/// Shortens a title or a name to fit a row: a single line of 24 characters at most, and "…" if more follow.
std::string shortened(std::string_view words);
/// Makes the text of a mail safe to display, since it may quote players. Markup for line breaks and colours
/// is kept, sizes are removed, and everything else is shown literally.
std::string safeMarkup(std::string_view content);

} // namespace mail
