// The game's content: pictures, figures and sounds, which an index lists, and files such as layouts and
// tables. Code and tables may use paths such as "Image/Fight/UI/hpline.png"; the index maps these to its own
// names, such as "bar/health".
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
    /// Reads the index. Files in `extra` folders replace the game's own (see files.h); tests use this.
    explicit Content(std::vector<std::filesystem::path> extra = {});
    /// Switches to other folders, as after an update. Content in use is not reloaded.
    void use(std::vector<std::filesystem::path> folders);
    /// Published when use() has read a new index. Caches then clear themselves, because what they have read
    /// may not fit the new files.
    mutable Signal<> changed;

    /// The full path of a file such as "tables/coin.tsv"; "" if it is missing.
    std::filesystem::path file(std::string_view relative) const;
    /// Like file(), but searches a folder such as "layouts" and its direct subfolders.
    std::filesystem::path fileUnder(std::string_view folder, std::string_view name) const;

    /// Finds an entry of the index by its name or by a path that is mapped to it. `kind` is "pictures",
    /// "figures", "skeletons" or "sounds". Returns a null value if there is no such entry.
    const Json& find(std::string_view kind, std::string_view name) const;
    /// The name in the index that a path is mapped to. Returns unknown paths unchanged.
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
