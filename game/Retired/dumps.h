// A developer's aids: each writes a file of this name into the folder "Log", in place of an older one, and
// answers whether that went well. Fields that are called token or password are never written; do not hand in
// the body of a request, whose token has no name.
#pragma once

#include <filesystem>
#include <string_view>

#include "engine/json.h"

namespace retired {

bool FileStrprint(std::string_view name, std::string_view text, const std::filesystem::path& home = ".");
/// Entry by entry, for the eye: "level":60,
bool Fileprint(std::string_view name, const engine::Json& value, const std::filesystem::path& home = ".");
bool FileLog_json(std::string_view name, const engine::Json& value, const std::filesystem::path& home = ".");

} // namespace retired
