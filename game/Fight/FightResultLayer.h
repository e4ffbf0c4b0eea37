// The end of a campaign, tower or contest battle: reports the result to the server if necessary, and shows
// the victory or defeat.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"

namespace fight {

class Battle;

/// If the battle has to be reported, the report is sent at once. `next` is called when the player closes the
/// result, `unreported` when he leaves after the server has refused the report. Returns nullptr if the screen
/// cannot be created.
std::unique_ptr<engine::Node> createFightResultLayer(const Battle& battle, std::function<void()> next,
                                                     std::function<void()> unreported);

} // namespace fight
