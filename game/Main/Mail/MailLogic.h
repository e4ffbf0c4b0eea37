// In which order mails stand, and how their words are shown.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/clock.h"
#include "game/serverDB/mail.h"

namespace mail {

/// A mail's `Status`.
inline constexpr int statusUnread = 1, statusRead = 2;

/// Unread before read, rewards before texts, the newer first. A mail that is none of these is left out.
std::vector<MailRecord> SortMailList(std::vector<MailRecord> mails);
/// "2015-4-7".
std::string DateFormatConversion(const engine::Date& date);

/// A title or a name as it fits a row: one line without broken characters, and not without end.
std::string oneLine(std::string_view words);
/// A mail's text may quote what players wrote. Of its markup only line breaks and colours act, and sizes are
/// passed over; all else is shown as it stands.
std::string safeMarkup(std::string_view content);

} // namespace mail
