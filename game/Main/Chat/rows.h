// Keeps a list's rows in step with the chat's lines.
#pragma once

#include <algorithm>

#include "engine/scroll.h"
#include "game/Main/Chat/ChatData.h"

namespace chat {

/// Rows of lines that are gone go, and `make(line)` gives those of new ones; then the list shows its end. A
/// row's tag is the serial of its line.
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
