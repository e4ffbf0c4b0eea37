// These functions get the mails as arguments instead of reading the cache, because the mailbox sorts a copy
// of its own.
#include "game/Main/Mail/MailLogic.h"

#include <algorithm>
#include <tuple>

#include <fmt/format.h>

#include "game/Base/words.h"

namespace mail {

std::vector<MailRecord> SortMailList(std::vector<MailRecord> mails) {
    std::erase_if(mails, [](const MailRecord& mail) {
        return (mail.Status != statusUnread && mail.Status != statusRead) ||
               (mail.hasReward != 0 && mail.hasReward != 1);
    });
    std::ranges::sort(mails, [](const MailRecord& a, const MailRecord& b) {
        return std::tie(a.Status, b.hasReward, b.Time, b.ID) < std::tie(b.Status, a.hasReward, a.Time, a.ID);
    });
    return mails;
}

std::string DateFormatConversion(const engine::Date& date) {
    return fmt::format("{}-{}-{}", date.year, date.month, date.day);
}

std::string shortened(std::string_view words) {
    constexpr std::size_t longest = 24;
    std::string line = onOneLine(words, longest);
    return line == onOneLine(words, longest + 1) ? line : line + "…";
}

std::string safeMarkup(std::string_view content) {
    std::string clean = engine::cleaned(content), safe;
    for (std::string_view rest = clean; !rest.empty();) {
        std::size_t length = 1;
        bool acts = rest.starts_with("|n|") || rest.starts_with("|color|"),
             sized = rest.starts_with("|size|");
        std::size_t end = acts || sized ? rest.find_first_not_of("0123456789,", rest.find('|', 1) + 1) : 0;
        if (end > 0 && end < rest.size() && rest[end] == '|') {
            length = end + 1;
            if (acts) safe += rest.substr(0, length);
        } else {
            safe += rest[0] == '|' ? "||" : rest.substr(0, 1);
        }
        rest.remove_prefix(length);
    }
    return safe;
}

} // namespace mail
