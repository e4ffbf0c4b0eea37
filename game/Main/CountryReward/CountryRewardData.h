// The rewards of the country war. They wait in numbered slots, each for one currency or item.
#pragma once

#include <variant>
#include <vector>

#include "game/serverDB/siege.h"

namespace warrewards {

/// A slot number that means all slots.
inline constexpr int allSlots = -1;

/// The currency or item of a slot; CoinId() if the slot has neither.
std::variant<CoinId, ItemId> GetDataByID(int slot);

/// Removes the rewards that are empty or unknown.
std::vector<WarReward> pending(std::vector<WarReward> rewards);
/// Converts the pending rewards to currencies and items.
Gains gainsOf(const std::vector<WarReward>& rewards);

} // namespace warrewards
