// For debugging: each function writes a file to the folder "Log", replaces an older one of that name, and
// returns whether it succeeded. From a JSON value, fields named like a token or a password are left out; a
// text is written as it is. Do not pass the body of a request: its token has no field name.
#pragma once

#include <filesystem>
#include <string_view>

#include "engine/json.h"

namespace retired {

bool FileStrprint(std::string_view name, std::string_view text, const std::filesystem::path& home = ".");
/// Fileprint() writes each entry with a comma after it, as in `"level":60,`. FileLog_json() writes JSON.
bool Fileprint(std::string_view name, const engine::Json& value, const std::filesystem::path& home = ".");
bool FileLog_json(std::string_view name, const engine::Json& value, const std::filesystem::path& home = ".");

} // namespace retired
