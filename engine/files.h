// Content files by their path within the content, such as "tables/coin.tsv". Several folders lie over each
// other: an installed update hides what it replaces, painted content stands beside what is written by hand.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The folders, from the top.
const std::vector<std::filesystem::path>& contentFolders();
/// Lays a folder over the others.
void addContent(std::filesystem::path folder);

/// Where a file lies in the uppermost of these folders that has it, or "" when none has. Paths that would
/// leave the folders name nothing.
std::filesystem::path findFile(std::string_view path,
                               const std::vector<std::filesystem::path>& folders = contentFolders());
/// A content file's bytes.
std::optional<std::string> readFile(std::string_view path);
/// Those of any file.
std::optional<std::string> bytesOf(const std::filesystem::path& file);

} // namespace engine
