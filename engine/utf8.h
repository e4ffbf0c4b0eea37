// Chinese texts are cut between characters, never inside one.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The characters of a text, one view each. Broken bytes count as one character each.
std::vector<std::string_view> characters(std::string_view text);
/// The number behind a character, U+FFFD for a broken one.
char32_t codepoint(std::string_view character);
/// The text without its broken bytes and control characters (line breaks stay).
std::string cleaned(std::string_view text);

} // namespace engine
