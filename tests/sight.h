// Finds nodes of the played game by path or text, and the point where a touch reaches them. Tests use it
// through game.h.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/stage.h"

namespace sight {

/// The first visible node that `fits` at a path, or nullptr. The path consists of names, tags and row numbers
/// of lists, and begins with `from` or a node below it.
engine::Node* follow(engine::Node& from, std::string_view path, bool (*fits)(engine::Node&));

struct Words {
    engine::Node* node;
    std::string text;
};
/// All visible texts in a node, from back to front. A rich text counts as one.
std::vector<Words> wordsOn(engine::Node& node);

/// Scrolls all views around a node until it is visible. Can take a few frames.
void scrollIntoView(engine::Node& node);
/// The middle of the visible part of a node; nullopt if it is clipped away or off the screen.
std::optional<engine::Vec> middleOf(engine::Node& node);
/// A point where a tap reaches the node; nullopt if it is covered. If the node itself takes no touches, a tap
/// on a button or row around it or inside it counts too.
std::optional<engine::Vec> pointThatReaches(engine::Node& node);

/// The path of a node for error messages, such as "ShopLayer/list/btn_buy".
std::string pathOf(const engine::Node* node);

} // namespace sight
