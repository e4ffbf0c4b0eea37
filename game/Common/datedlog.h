// What has happened, in a block for each day: the prison's captures, the legion's events.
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
    /// What stands behind the time of day, on parchment; names go through plain() of markup.h. Without it the
    /// line stays empty and keeps its place.
    std::string markup;
};

/// The days by the calendar, the oldest first; within a day the lines stay in their order.
std::vector<std::vector<DatedLine>> SortPartByTime(std::vector<DatedLine> lines,
                                                   const engine::Clock& calendar);

/// In place of what the list showed. A day is 640 wide.
void showDatedLog(engine::ListView& list, std::vector<DatedLine> lines);
