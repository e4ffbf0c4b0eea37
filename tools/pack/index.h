// Writes what the game reads besides pictures: the index of names and sounds, and the rigs. A rig's source
// may have only the differences from another rig; the packed one is complete.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <string>

using Json = nlohmann::ordered_json; // ordered, because a movement's number is its position in the file

Json readJson(const std::filesystem::path& file);

/// Writes the `wanted` rigs to out/rigs.
void packRigs(const std::filesystem::path& workshop, const std::set<std::string>& wanted,
              const std::filesystem::path& out);

/// Adds the names in content/paths to the index, as "paths" and "skeletons".
void packNames(const std::filesystem::path& folder, Json& index);

/// Adds the sounds found in `out` to the index.
void packSounds(const std::filesystem::path& out, Json& index);
