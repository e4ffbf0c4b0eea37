// Fills the templates of the design tables.
#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Each %s and %d takes the next value, whatever that holds; without one it vanishes. %% is a percent sign,
/// and so is every other %.
std::string filled(std::string_view pattern, const std::vector<std::string>& values);
