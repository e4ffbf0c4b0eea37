// What the game reads besides pictures: rigs with nothing left to resolve, and all names.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <string>

using Json = nlohmann::ordered_json; // the order of movements counts

Json readJson(const std::filesystem::path& file);

/// Writes the rigs that figures use to out/rigs.
void packRigs(const std::filesystem::path& workshop, const std::set<std::string>& wanted,
              const std::filesystem::path& out);

/// Adds content/paths to the index: "paths" and "skeletons".
void packNames(const std::filesystem::path& folder, Json& index);

/// Adds the sounds that lie in `out` to the index.
void packSounds(const std::filesystem::path& out, Json& index);
