// Functions of the war's rewards that nothing uses: an early button, and a lookup of currencies and items by
// a single number.
#pragma once

#include <cstdint>

#include "engine/node.h"
#include "game/Rules/things.h"

namespace warrewards {

/// Adds a button that only names the screen it should open.
void ShowRewardBtnLayer(engine::Node& parent);

/// Numbers below 200 are currencies, all others are items.
Thing GetRewardInfoByID(std::int64_t id);

} // namespace warrewards
