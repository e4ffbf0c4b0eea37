// What rewards, plunder targets and defeated enemies give, by their rows in the design tables. infoOf(…) has
// names and pictures for the results; createGetGoods(…) shows them to the player.
#pragma once

#include <vector>

#include "engine/clock.h"
#include "game/serverDB/gains.h"

/// A row of `pointreward`: currencies and items.
Gains GetRewardTable(RewardId reward);
/// The currencies of a row of `lottery`.
std::vector<CoinAmount> GetBaseRewardTable(std::int64_t lottery);
/// Picks random items by a row of `itemdrop`.
std::vector<ItemAmount> getItemTableByDropId(std::int64_t drop, engine::Dice& dice);
