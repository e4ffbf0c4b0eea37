// Looks for content folders in the program's own folder, in all folders above it and in the current folder,
// so that the program can be started from anywhere. "content" has the files edited by hand; "build/content"
// has the rendered pictures and sounds, which all builds share.
#include "engine/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <fstream>

namespace engine {
namespace {

namespace fs = std::filesystem;

std::vector<fs::path>& folders() {
    static std::vector<fs::path> found = [] {
        std::vector<fs::path> result;
        std::error_code error;
        fs::path at = fs::read_symlink("/proc/self/exe", error).parent_path();
        for (; at.has_relative_path(); at = at.parent_path())
            for (auto name : {"content", "build/content"})
                if (fs::is_directory(at / name, error)) result.push_back(at / name);
        if (fs::is_directory("content", error)) result.push_back(fs::absolute("content"));
        return result;
    }();
    return found;
}

bool leavesContent(const fs::path& path) {
    if (path.empty() || path.is_absolute()) return true;
    for (const auto& part : path)
        if (part == "..") return true;
    return false;
}

} // namespace

const std::vector<fs::path>& contentFolders() { return folders(); }

fs::path findContent(std::string_view name, const std::vector<fs::path>& folders) {
    fs::path path(name);
    if (leavesContent(path)) return {};
    std::error_code error;
    for (const auto& folder : folders)
        if (fs::is_regular_file(folder / path, error)) return folder / path;
    return {};
}

std::optional<std::string> readContent(std::string_view name) { return bytesOf(findContent(name)); }

std::optional<std::string> bytesOf(const fs::path& file) {
    std::error_code error;
    if (!fs::is_regular_file(file, error)) return {};
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    std::string text(std::max<std::streamoff>(0, in.tellg()), '\0');
    in.seekg(0).read(text.data(), text.size());
    if (!in) return {};
    return text;
}

bool flushToDisk(const fs::path& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    bool whole = file >= 0 && fsync(file) == 0;
    if (file >= 0) close(file);
    return whole;
}

void addContent(fs::path folder) { folders().insert(folders().begin(), std::move(folder)); }

} // namespace engine
