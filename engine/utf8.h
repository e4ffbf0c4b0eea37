// UTF-8 texts, split between characters and never inside one.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The characters of a text, one view each. Each invalid byte counts as a character.
std::vector<std::string_view> characters(std::string_view text);
/// The Unicode code point of a character; U+FFFD if it is invalid.
char32_t codepoint(std::string_view character);
/// The text without invalid bytes and control characters; line breaks stay.
std::string cleaned(std::string_view text);

} // namespace engine
