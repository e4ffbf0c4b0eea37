// Finds content files by their relative path, such as "tables/coin.tsv". There are several content folders:
// installed updates come first and replace the game's own files.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The content folders, in the order in which they are searched.
const std::vector<std::filesystem::path>& contentFolders();
/// Adds a folder that is searched before all others.
void addContent(std::filesystem::path folder);

/// The full path of a file, from the first folder that has it; "" if none has. Absolute paths and paths with
/// ".." are never found.
std::filesystem::path findContent(std::string_view path,
                                  const std::vector<std::filesystem::path>& folders = contentFolders());
/// The bytes of a content file; nullopt if it cannot be read.
std::optional<std::string> readContent(std::string_view path);
/// The bytes of a file anywhere on the disk; nullopt if it cannot be read.
std::optional<std::string> bytesOf(const std::filesystem::path& file);
/// Flushes a file to the disk; for a folder, only the list of its files. Returns whether that worked.
bool flushToDisk(const std::filesystem::path& path);

} // namespace engine
