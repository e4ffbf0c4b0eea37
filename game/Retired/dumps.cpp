// Folders in a file name are ignored, so that nothing is written outside the folder "Log".
#include "game/Retired/dumps.h"

#include <algorithm>
#include <cctype>
#include <fstream>

#include <fmt/format.h>

using engine::Json;

namespace retired {

static bool secret(std::string key) {
    std::ranges::transform(key, key.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return key.find("token") != key.npos || key.find("password") != key.npos;
}

static Json withoutSecrets(const Json& value) {
    Json::List list;
    Json::Fields fields;
    for (const Json& one : value.list()) list.push_back(withoutSecrets(one));
    for (auto& [key, one] : value.fields())
        if (!secret(key)) fields.emplace_back(key, withoutSecrets(one));
    if (value.isList()) return list;
    return value.fields().empty() ? value : Json(fields);
}

static std::string dump(const Json& table) {
    Json::Fields entries = table.fields();
    for (const Json& one : table.list()) entries.emplace_back(std::to_string(entries.size() + 1), one);
    std::string text;
    for (auto& [key, value] : entries)
        text += value.isList() || !value.fields().empty()
                    ? fmt::format("\n\"{}\"{{{}}}\n", key, dump(value))
                    : fmt::format("\"{}\":{},", key, value.isText() ? value.string() : value.serialized());
    return text;
}

bool FileStrprint(std::string_view name, std::string_view text, const std::filesystem::path& home) {
    std::error_code error;
    std::filesystem::create_directories(home / "Log", error);
    std::ofstream file(home / "Log" / std::filesystem::path(name).filename(), std::ios::binary);
    return bool(file << text << std::flush);
}

bool Fileprint(std::string_view name, const Json& value, const std::filesystem::path& home) {
    return FileStrprint(name, dump(withoutSecrets(value)), home);
}

bool FileLog_json(std::string_view name, const Json& value, const std::filesystem::path& home) {
    return FileStrprint(name, withoutSecrets(value).serialized(), home);
}

} // namespace retired
