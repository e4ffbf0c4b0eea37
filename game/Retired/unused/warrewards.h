// Functions of the war's rewards that nothing uses: an early button, and a lookup of currencies and items by
// a single number.
#pragma once

#include <cstdint>

#include "engine/node.h"
#include "game/Rules/things.h"

namespace warrewards {

/// Adds a button that should open the reward screen, but only shows a message with that screen's name.
void ShowRewardBtnLayer(engine::Node& parent);

/// Numbers below 200 are currencies, all others are items.
ThingInfo GetRewardInfoByID(std::int64_t id);

} // namespace warrewards
