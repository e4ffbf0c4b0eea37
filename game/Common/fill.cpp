// Placeholders are those of the C library: a percent sign, digits and dots, a letter.
#include "game/Common/fill.h"

std::string fillTemplate(std::string_view text, const std::vector<std::string>& arguments) {
    std::string filled;
    std::size_t next = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '%') {
            filled += text[i];
            continue;
        }
        std::size_t end = text.find_first_not_of("0123456789.+- ", i + 1);
        if (end != text.npos && std::string_view("sdifuxg").find(text[end]) != std::string_view::npos) {
            if (next < arguments.size()) filled += arguments[next++];
            i = end;
        } else {
            filled += '%';
            if (end == i + 1 && text[end] == '%') ++i;
        }
    }
    return filled;
}
