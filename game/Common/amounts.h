// What something costs and what it brings, as icons with their numbers.
//
//     showCosts(widget("Panel_cost"), GetExpendData(consume));
//     showRewards(widget("Panel_reward"), GetRewardTable(reward));
//
// The place is a `place` or `panel` of the layout, of any size: the row is as high as it, and smaller where
// it would be too long. It takes the place of the row that was there before.
#pragma once

#include <vector>

#include "engine/sprite.h"
#include "game/Rules/costs.h"
#include "game/serverDB/gains.h"

enum class RowStands { Middle, Left };

/// Below each what is needed and then what the lord has (of a currency only the need), green or red; a tap
/// tells where it comes from.
void showCosts(engine::Node& place, const std::vector<ConsumeItemData>& costs,
               RowStands stands = RowStands::Middle);
/// Currencies first, each with its count; a finger on one tells what it is.
void showRewards(engine::Node& place, const Gains& gains, RowStands stands = RowStands::Left);

/// One of them on a slot, where the layout has a slot for each. A cost's numbers hang below the slot.
void showCost(engine::Sprite& slot, const ConsumeItemData& cost);
void showReward(engine::Sprite& slot, CoinAmount reward);
void showReward(engine::Sprite& slot, ItemAmount reward);
