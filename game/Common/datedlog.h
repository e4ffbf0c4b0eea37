// A log of past events, grouped by day: the prison's captures, the legion's events.
//
//     showDatedLog(widget<ListView>("ListView_item"), {{record.time, plain(record.name) + "加入军团"}});
#pragma once

#include <string>
#include <vector>

#include "engine/clock.h"
#include "engine/scroll.h"
#include "game/Base/ids.h"

struct DatedLine {
    Count time = 0; ///< in seconds since 1970
    /// The text that follows the time of day. It is shown on parchment. Pass names through plain() of
    /// markup.h. If the text is empty, the line is left blank, without the time.
    std::string markup;
};

/// Groups lines by calendar day, the oldest day first. Within a day they keep their order.
std::vector<std::vector<DatedLine>> SortPartByTime(std::vector<DatedLine> lines,
                                                   const engine::Clock& calendar);

/// Replaces the contents of the list, which has to be at least 640 units wide, and scrolls to the latest day.
void showDatedLog(engine::ListView& list, std::vector<DatedLine> lines);
