// How the played game finds its way among nodes: by paths, by words, and to the point where a finger reaches
// one. Tests use it through game.h.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/stage.h"

namespace sight {

/// The first node that is not hidden at a path of names, tags and rows of lists, from a node on.
engine::Node* follow(engine::Node& from, std::string_view path, bool (*fits)(engine::Node&));

struct Words {
    engine::Node* node;
    std::string text;
};
/// All texts that are not hidden, from back to front. A rich text is one.
std::vector<Words> wordsOn(engine::Node& node);

/// Scrolls all views that keep a node out of sight. Takes a few frames.
void scrollIntoView(engine::Node& node);
/// The middle of what is seen of a node; nothing when it is clipped away or beside the screen.
std::optional<engine::Vec> middleOf(engine::Node& node);
/// Where a touch gets to the node, or to the button or row that it lies on; nothing when it is covered.
std::optional<engine::Vec> pointThatReaches(engine::Node& node);

/// "ShopLayer/list/btn_buy", for telling what went wrong.
std::string pathOf(const engine::Node* node);

} // namespace sight
