// What rewards, plunder targets and fallen enemies bring, by their rows in the design tables. Names and
// pictures of what is answered: thing(…); to show it all at once: createGetGoods(…).
#pragma once

#include <vector>

#include "engine/clock.h"
#include "game/serverDB/gains.h"

/// A row of `pointreward`: currencies and items.
Gains GetRewardTable(RewardId reward);
/// The currencies of a row of `lottery`.
std::vector<CoinAmount> GetBaseRewardTable(std::int64_t lottery);
/// Rolls a row of `itemdrop`.
std::vector<ItemAmount> getItemTableByDropId(std::int64_t drop, engine::Dice& dice);
