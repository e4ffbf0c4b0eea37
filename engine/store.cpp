// One small JSON object in a file, replaced as a whole.
#include "engine/store.h"

#include <fstream>

#include "engine/files.h"
#include "engine/log.h"

namespace engine {

Store::Store(std::filesystem::path path) : file(std::move(path)) {
    auto text = bytesOf(file);
    if (!text) return;
    if (auto json = Json::parse(*text))
        values = json->fields();
    else
        log("the stored values in {} are broken and are left aside", file.string());
}

const Json& Store::at(std::string_view key) const {
    static const Json nothing;
    for (const auto& [name, value] : values)
        if (name == key) return value;
    return nothing;
}

void Store::set(std::string_view key, Json value) {
    if (at(key) == value) return;
    changed = true;
    for (auto& [name, old] : values)
        if (name == key) return void(old = std::move(value));
    values.emplace_back(key, std::move(value));
}

void Store::flush() {
    if (file.empty() || !changed) return;
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    auto fresh = file;
    fresh += ".new";
    {
        std::ofstream out(fresh, std::ios::binary | std::ios::trunc);
        out << Json(values).text();
        if (!out.flush()) return log("cannot write {}", fresh.string());
    }
    std::filesystem::rename(fresh, file, error);
    if (error) return log("cannot write {}: {}", file.string(), error.message());
    changed = false;
}

} // namespace engine
