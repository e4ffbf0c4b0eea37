// Reads the settings.
#include "game/Session/CommonData.h"

#include "engine/files.h"
#include "game/Network/codec.h"

std::vector<std::string> Settings::read(const std::vector<std::string>& words) {
    std::vector<std::string> others;
    auto set = [&](std::string_view name, const engine::Json& value) {
        auto one = [&](const char* known, auto& field) { return name == known && codec::read(value, field); };
        if (name == "updateKeys" && value.isText())
            return updateKeys = {value.string()}, true; // one key, without a list around it
        return one("g_GSIP", g_GSIP) || one("g_GSPort", g_GSPort) || one("g_szFtpUrl", g_szFtpUrl) ||
               one("authorities", authorities) || one("updateKeys", updateKeys) ||
               one("g_SDK_Version", g_SDK_Version) || one("TestEngine", TestEngine);
    };
    if (auto file = engine::readContent("settings.json"))
        if (auto json = engine::Json::parse(*file))
            for (const auto& [name, value] : json->fields())
                if (!set(name, value)) others.push_back(name);
    for (const std::string& word : words) {
        auto equals = word.find('=');
        if (equals == word.npos || !set(word.substr(0, equals), word.substr(equals + 1)))
            others.push_back(word);
    }
    return others;
}
