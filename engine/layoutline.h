// Parses the lines of layout files and the values of their words. Only blueprint.cpp uses this.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/blueprint.h"

namespace engine {

class Content;

/// A line as written, split into its parts.
struct LayoutLine {
    std::string where; ///< file and line number, for error messages
    std::string kind, name, place;
    std::vector<std::pair<std::string, std::string>> words; ///< names and values; "" if a word has no value
    std::vector<LayoutLine> children;
};

constexpr int maxDepth = 40; ///< maximum nesting of lines, and of definitions

/// The lines of a file as a tree; nullopt if the file is missing.
std::optional<std::vector<LayoutLine>> linesOf(const Content& content, const std::string& name);
LayoutLine lineOf(std::string_view text, std::string where);

/// The built-in kind with a name such as "Sprite"; nullopt if there is none.
std::optional<Blueprint::Kind> kindOf(std::string_view name);
/// Whether a layout word is built in, not defined in a layout file.
bool isWord(std::string_view name);
/// Parses the value of a word; nullopt if it is invalid.
std::optional<Blueprint::Setting> settingOf(std::string_view word, const std::string& value);
std::optional<std::pair<Blueprint::Length, Blueprint::Length>> placeOf(std::string_view text);
std::optional<float> numberOf(std::string_view text);

/// Logs an error in a line.
void fault(std::string_view where, std::string_view what);

} // namespace engine
