// What rewards, used items, plunder targets and defeated enemies give, by their rows in the design tables.
// infoOf(…) has names and pictures for the results; createGetGoods(…) shows them to the player.
#pragma once

#include <string_view>
#include <vector>

#include "engine/clock.h"
#include "game/serverDB/gains.h"

/// A row of `pointreward`: currencies and items.
Gains GetRewardTable(RewardId reward);
/// The currencies of a row of `lottery`.
std::vector<CoinAmount> GetBaseRewardTable(std::int64_t lottery);
/// Picks random items by a row of `itemdrop`.
std::vector<ItemAmount> getItemTableByDropId(std::int64_t drop, engine::Dice& dice);

/// What using an item does, and the meaning of its parameters, `event_para_A` to `event_para_C`.
enum class ItemEvent {
    None = 0,
    Gain = 1,      ///< A: which currency (see currencyGained), B: the amount
    Box = 2,       ///< A: a row of `itemdrop`, B: the item that unlocks the box, if it is locked
    Synthesis = 3, ///< A: pieces needed, B: the item or general made of them, C: a general's cost in silver
    BeastSoul = 8, ///< A: the spirit beast, B: the prestige that it gains
};
struct GainedCurrency {
    CoinId coin;
    std::string_view name; ///< as the player reads it when he has used the item
};
/// The currency that an item with this `event_para_A` gives; empty if there is none.
const GainedCurrency& currencyGained(Count kind);
