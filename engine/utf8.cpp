// A strict UTF-8 decoder: overlong forms, surrogates and stray bytes are invalid.
#include "engine/utf8.h"

namespace engine {
namespace {

/// The length in bytes of the valid character at the start of the text; 0 if it is invalid.
std::size_t validLength(std::string_view text) {
    auto byte = [&](std::size_t i) { return i < text.size() ? std::uint8_t(text[i]) : 0u; };
    auto follows = [&](std::size_t i) { return (byte(i) & 0xC0) == 0x80; };
    unsigned first = byte(0);
    if (first < 0x80) return 1;
    if (first >= 0xC2 && first <= 0xDF) return follows(1) ? 2 : 0;
    if (first >= 0xE0 && first <= 0xEF) {
        if (!follows(1) || !follows(2)) return 0;
        if (first == 0xE0 && byte(1) < 0xA0) return 0;
        if (first == 0xED && byte(1) > 0x9F) return 0;
        return 3;
    }
    if (first >= 0xF0 && first <= 0xF4) {
        if (!follows(1) || !follows(2) || !follows(3)) return 0;
        if (first == 0xF0 && byte(1) < 0x90) return 0;
        if (first == 0xF4 && byte(1) > 0x8F) return 0;
        return 4;
    }
    return 0;
}

} // namespace

std::vector<std::string_view> characters(std::string_view text) {
    std::vector<std::string_view> result;
    while (!text.empty()) {
        std::size_t length = std::max<std::size_t>(1, validLength(text));
        result.push_back(text.substr(0, length));
        text.remove_prefix(length);
    }
    return result;
}

char32_t codepoint(std::string_view character) {
    std::size_t length = character.empty() ? 0 : validLength(character);
    if (length != character.size() || length == 0) return 0xFFFD;
    char32_t code = std::uint8_t(character[0]) & (length == 1 ? 0x7F : 0xFF >> (length + 1));
    for (std::size_t i = 1; i < length; ++i) code = code << 6 | (std::uint8_t(character[i]) & 0x3F);
    return code;
}

std::string cleaned(std::string_view text) {
    std::string result;
    for (auto character : characters(text)) {
        char32_t code = codepoint(character);
        if (code == 0xFFFD || (code < 32 && code != '\n') || (code >= 0x7F && code < 0xA0)) continue;
        result += character;
    }
    return result;
}

} // namespace engine
