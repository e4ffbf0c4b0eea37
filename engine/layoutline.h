// The lines of layout files, and what their words are and take. Only blueprint.cpp uses this.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/blueprint.h"

namespace engine {

class Content;

/// A line as it was written.
struct LayoutLine {
    std::string where; ///< file and number
    std::string kind, name, place;
    std::vector<std::pair<std::string, std::string>> words; ///< the value is empty if there is none
    std::vector<LayoutLine> children;
};

constexpr int deepest = 40; ///< lines below each other

/// The lines of a file as a tree; nothing when there is no such file.
std::optional<std::vector<LayoutLine>> linesOf(const Content& content, const std::string& name);
LayoutLine lineOf(std::string_view text, std::string where);

/// The engine's own kind of a name such as "Sprite".
std::optional<Blueprint::Kind> kindOf(std::string_view name);
/// One of the words that a layout may use, the kit's not among them.
bool isWord(std::string_view name);
/// A word with its value; nothing when it takes something else.
std::optional<Blueprint::Setting> settingOf(std::string_view word, const std::string& value);
std::optional<std::pair<Blueprint::Length, Blueprint::Length>> placeOf(std::string_view text);
std::optional<float> numberOf(std::string_view text);

/// Tells what is wrong with a line.
void fault(std::string_view where, std::string_view what);

} // namespace engine
