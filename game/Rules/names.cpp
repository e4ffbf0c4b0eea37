// The length of a name is computed from its bytes, not from its characters, so that invalid UTF-8 has a
// length too.
#include "game/Rules/names.h"

#include "game/Rules/say.h"

TipId faultOfName(std::string_view name, int shortest) {
    int units = 0;
    bool space = false;
    for (unsigned char byte : name) {
        // Skips the first byte of a multi-byte character, so that a Chinese character, which has 3 bytes,
        // counts as 2 units.
        units += byte < 192 || byte > 247;
        space |= byte == ' ';
    }
    return TipId(space ? 1468 : units > 12 ? 1469 : units < shortest ? 1486 : 0);
}

bool checkName(std::string_view name) {
    if (name.empty()) return createTimeLayer("请输入名字"), false;
    TipId fault = faultOfName(name);
    if (fault) ShowCommonTips(fault);
    return !fault;
}
