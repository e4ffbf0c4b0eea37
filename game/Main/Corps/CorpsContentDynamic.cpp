// An event of an unknown type is shown as an empty line.
#include "game/Main/Corps/CorpsContentDynamic.h"

#include <fmt/format.h>

#include "game/Common/datedlog.h"
#include "game/Common/markup.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/emblems.h"

namespace legion {

namespace {

constexpr engine::Colour nameColour{96, 40, 8}, textColour{49, 31, 21}, amountColour{53, 25, 13};

std::string coloured(engine::Colour colour, std::string_view markup) {
    return fmt::format("|color|{},{},{}|{}", colour.red, colour.green, colour.blue, markup);
}

std::string appointment(Count rank) {
    if (rank == Count(CorpsOfficial::Member)) return "被撤为帮众";
    if (rank < 0 || rank > Count(CorpsOfficial::Member)) return {};
    return "被任命为" + coloured(colourOf(CorpsOfficial(rank)), nameOf(CorpsOfficial(rank)));
}

/// The text of an event: what a member did, or what happened to him.
std::string eventText(const CorpsEventRecord& event) {
    switch (event.eventID) {
        case CorpsEvent::Joined: return "加入军团";
        case CorpsEvent::Left: return "退出军团";
        case CorpsEvent::Appointed: return appointment(event.eventParam1);
        case CorpsEvent::Removed: return "被罢免军团职位";
        case CorpsEvent::Contributed:
            return (event.eventParam1 > 0 ? "捐献了军团贡献 " : "使用了军团贡献 ") +
                   coloured(amountColour, fmt::format("|size|22|{}", event.eventParam1));
        case CorpsEvent::Founded: return "创建了军团";
        default: return {};
    }
}

std::string eventMarkup(const CorpsEventRecord& event) {
    if (event.eventID == CorpsEvent::LevelUp) return coloured(textColour, "军团升级");
    std::string words = eventText(event);
    return words.empty() ? words
                         : coloured(nameColour, plain(event.playerName) + " ") + coloured(textColour, words);
}

} // namespace

void ShowDynamicItem(engine::ListView& list, const std::vector<CorpsEventRecord>& events) {
    std::vector<DatedLine> lines;
    for (const CorpsEventRecord& event : events) lines.push_back({event.time, eventMarkup(event)});
    showDatedLog(list, std::move(lines));
}

} // namespace legion
