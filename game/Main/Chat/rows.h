// Updates the rows of a list when the chat's lines change.
#pragma once

#include <algorithm>

#include "engine/scroll.h"
#include "game/Main/Chat/ChatData.h"

namespace chat {

/// Removes the rows of deleted lines, appends `make(line)` for each new line, and scrolls to the end if there
/// are new lines. The tag of a row is the serial of its line.
template <class Make>
void showLines(engine::ListView& list, const Lines& lines, Make make) {
    for (int place = list.count() - 1; place >= 0; --place)
        if (std::ranges::find(lines, list.row(place)->tag, &Line::serial) == lines.end())
            list.removeRow(place);
    int newest = list.count() ? list.row(list.count() - 1)->tag : 0;
    for (const Line& line : lines)
        if (line.serial > newest) list.append(make(line)).tag = line.serial;
    list.arrange();
    if (!lines.empty() && lines.back().serial > newest) list.toEnd();
}

} // namespace chat
