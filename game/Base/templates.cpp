// Inserted values are not searched for placeholders: a player's name may contain "%s".
#include "game/Base/templates.h"

std::string fillTemplate(std::string_view pattern, const std::vector<std::string>& values) {
    std::string out;
    auto value = values.begin();
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        char next = i + 1 < pattern.size() ? pattern[i + 1] : '\0';
        if (pattern[i] != '%' || (next != 's' && next != 'd' && next != '%')) {
            out += pattern[i];
            continue;
        }
        ++i;
        if (next == '%')
            out += '%';
        else if (value != values.end())
            out += *value++;
    }
    return out;
}
