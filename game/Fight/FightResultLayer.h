// The end of a battle of the campaign, the tower or the contest: the report to the server, where one is due,
// and the screen of the victory or the defeat.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"

namespace fight {

class Battle;

/// Reports at once. `next` is called when the player has seen his result, `unreported` when he leaves
/// although the server has not taken it. Nothing when the screen cannot be made.
std::unique_ptr<engine::Node> createFightResultLayer(const Battle& battle, std::function<void()> next,
                                                     std::function<void()> unreported);

} // namespace fight
