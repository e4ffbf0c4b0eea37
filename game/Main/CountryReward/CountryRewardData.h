// What the rewards of the country war are. They wait in numbered slots, each for one currency or item.
#pragma once

#include <variant>
#include <vector>

#include "game/serverDB/siege.h"

namespace warrewards {

/// In place of a slot's number: all of them.
inline constexpr int everything = -1;

/// What a slot holds; a currency of no number when it holds nothing.
std::variant<CoinId, ItemId> GetDataByID(int slot);

/// Those of a list that stand for something, in its order.
std::vector<WarReward> pending(std::vector<WarReward> rewards);
/// The same as currencies and items.
Gains gainsOf(const std::vector<WarReward>& rewards);

} // namespace warrewards
