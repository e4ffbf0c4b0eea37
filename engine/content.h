// What the game is given: the painted pictures, figures and sounds with their index, layouts, tables. The
// code and the tables call things by paths of their own; one map leads from there to what lies here.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/json.h"
#include "engine/signal.h"

namespace engine {

class Content {
public:
    /// Reads the index. `extra` folders lie over the game's own (see files.h), for things that tests bring
    /// along.
    explicit Content(std::vector<std::filesystem::path> extra = {});
    /// Goes on with other folders, as after an update. What is in use stays as it is.
    void use(std::vector<std::filesystem::path> folders);
    /// Published by use(). Caches listen and clear themselves: what they have read may not fit the new files.
    mutable Signal<> changed;

    /// Where a file lies, such as "tables/coin.tsv"; empty when there is none.
    std::filesystem::path file(std::string_view relative) const;
    /// The same for a file that lies in a room such as "layouts", or in any folder of that room.
    std::filesystem::path fileUnder(std::string_view room, std::string_view name) const;

    /// What the index tells of a thing of one kind ("pictures", "figures", "skeletons", "sounds"), by our own
    /// name or by a path that leads to it: find("pictures", "Image/imgres/common/silver.png"). Absent when
    /// there is no such thing.
    const Json& find(std::string_view kind, std::string_view name) const;
    /// Our own name behind a path; the path itself when nothing stands behind it.
    std::string name(std::string_view path) const;

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    template <class T>
    using Names = std::unordered_map<std::string, T, Hash, std::equal_to<>>;

    std::vector<std::filesystem::path> folders;
    Names<Names<Json>> kinds;
    Names<std::string> paths;
};

} // namespace engine
