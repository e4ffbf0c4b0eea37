// Fills in the text templates of the design tables.
#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Replaces each %s and %d by the next value, or by nothing when no value is left. %% becomes %, and any
/// other % stays.
std::string fillTemplate(std::string_view pattern, const std::vector<std::string>& values);
