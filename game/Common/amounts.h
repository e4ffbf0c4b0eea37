// Shows costs and rewards as a row of icons with numbers.
//
//     showCosts(widget("Panel_cost"), GetExpendData(consume));
//     showRewards(widget("Panel_reward"), GetRewardTable(reward));
//
// The node is a `place` or `panel` of the layout, of any size. The row is as high as the node, or smaller if
// it would be too wide, and replaces the row that was there before.
#pragma once

#include <string_view>
#include <vector>

#include "engine/sprite.h"
#include "game/Rules/costs.h"
#include "game/serverDB/gains.h"

enum class RowAlignment { Middle, Left };

/// Below each icon is the amount needed. For items, the amount that the lord owns follows: "needed/owned".
/// The text is green if he has enough, and red if not. A tap on an icon shows where to get more.
void showCosts(engine::Node& place, const std::vector<ConsumeItemData>& costs,
               RowAlignment alignment = RowAlignment::Middle);
/// Shows the currencies first, then the items, each icon with `sign` and its count. A bubble describes the
/// reward while the player holds a finger on its icon.
void showRewards(engine::Node& place, const Gains& gains, RowAlignment alignment = RowAlignment::Left,
                 std::string_view sign = {});

/// A single cost or reward, for layouts with a slot for each. The numbers of a cost are below its slot.
void showCost(engine::Sprite& slot, const ConsumeItemData& cost);
void showReward(engine::Sprite& slot, CoinAmount reward);
void showReward(engine::Sprite& slot, ItemAmount reward);
