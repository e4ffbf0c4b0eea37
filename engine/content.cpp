// Reads the content index and finds files in the content folders.
#include "engine/content.h"

#include "engine/files.h"
#include "engine/log.h"

namespace engine {

Content::Content(std::vector<std::filesystem::path> extra) {
    extra.insert(extra.end(), contentFolders().begin(), contentFolders().end());
    use(std::move(extra));
}

void Content::use(std::vector<std::filesystem::path> given) {
    if (given == folders && !kinds.empty()) return;
    folders = std::move(given);
    kinds.clear();
    paths.clear();
    auto path = file("index.json");
    if (path.empty()) {
        log("content: index.json is missing");
        return;
    }
    auto index = Json::parse(bytesOf(path).value_or(""));
    if (!index) {
        log("content: {} is not valid JSON", path.string());
        return;
    }
    for (auto& [kind, things] : index->fields())
        for (auto& [name, facts] : things.fields())
            if (kind == "paths")
                paths.emplace(name, facts.string());
            else
                kinds[kind].emplace(name, facts);
    changed.publish();
}

std::filesystem::path Content::fileUnder(std::string_view folder, std::string_view name) const {
    std::vector<std::filesystem::path> searched;
    std::error_code none;
    for (auto& root : folders) {
        searched.push_back(root / folder);
        for (auto& inner : std::filesystem::directory_iterator(searched.back(), none))
            searched.push_back(inner.path());
    }
    return findContent(name, searched);
}

std::filesystem::path Content::file(std::string_view relative) const {
    return findContent(relative, folders);
}

const Json& Content::find(std::string_view kind, std::string_view name) const {
    static const Json nothing;
    auto things = kinds.find(kind);
    if (things == kinds.end()) return nothing;
    auto thing = things->second.find(name);
    if (thing == things->second.end())
        if (auto path = paths.find(name); path != paths.end()) thing = things->second.find(path->second);
    return thing == things->second.end() ? nothing : thing->second;
}

std::string Content::name(std::string_view path) const {
    auto found = paths.find(path);
    return found == paths.end() ? std::string(path) : found->second;
}

} // namespace engine
