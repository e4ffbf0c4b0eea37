// What other players wrote, cut to the room that there is for it: between characters, never inside one.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/utf8.h"

/// At most so many.
inline std::string_view firstCharacters(std::string_view text, std::size_t most) {
    auto signs = engine::characters(text);
    return signs.size() <= most ? text : text.substr(0, std::size_t(signs[most].data() - text.data()));
}

/// Without broken bytes and control characters, with blanks for its line breaks, and at most so long.
inline std::string onOneLine(std::string_view text, std::size_t most) {
    std::string line(firstCharacters(engine::cleaned(text), most));
    std::ranges::replace(line, '\n', ' ');
    return line;
}
