// Shortens texts that players wrote, without cutting a character in two.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/utf8.h"

/// The first `most` characters.
inline std::string_view firstCharacters(std::string_view text, std::size_t most) {
    auto signs = engine::characters(text);
    return signs.size() <= most ? text : text.substr(0, std::size_t(signs[most].data() - text.data()));
}

/// Removes invalid UTF-8 and control characters, turns line breaks into spaces, and keeps the first `most`
/// characters.
inline std::string onOneLine(std::string_view text, std::size_t most) {
    std::string line(firstCharacters(engine::cleaned(text), most));
    std::ranges::replace(line, '\n', ' ');
    return line;
}
