// Prices, rewards and drops from the design tables.
#pragma once

#include "game/Network/reasons.h"
#include "game/serverDB/gains.h"
#include "server/player.h"

/// The price in a row of `consume`. Some prices rise each time they are paid: `before` is how often the lord
/// has paid this one already.
Gains price(ConsumeId id, Count before = 0);
/// Why the lord cannot pay a price `times` times; 0 if he can. Equipment that is worn or being worked on
/// cannot be used to pay.
Reason checkPrice(Player& player, const Gains& price, Count times = 1, Grid improved = {});
/// Takes the whole price, or nothing if anything is missing. Returns the same as checkPrice().
Reason pay(Player& player, const Gains& price, Count times = 1, Grid improved = {});

/// The contents of a row of `pointreward` or `lottery`.
Gains reward(RewardId id, const char* table = "pointreward");
/// Rolls the dice for the items that drop from a list of `itemdrop`.
std::vector<ItemAmount> drop(engine::Dice& dice, std::int64_t list);

/// Gives the lord coins, items, equipment or generals. A general whom he already has turns into souls.
void give(Player& player, const Gains& gains);
void give(Player& player, CoinId coin, Count count);
void give(Player& player, ItemId item, Count count);
