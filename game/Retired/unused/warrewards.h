// What the war's rewards have and nothing uses: an early button, and a look-up by one number.
#pragma once

#include <cstdint>

#include "engine/node.h"
#include "game/Rules/things.h"

namespace warrewards {

/// The button only says what it would open.
void ShowRewardBtnLayer(engine::Node& parent);

/// Low numbers are currencies, all others items.
Thing GetRewardInfoByID(std::int64_t id);

} // namespace warrewards
