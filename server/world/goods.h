// Prices, rewards and drops, as the design tables tell them.
#pragma once

#include "game/serverDB/gains.h"
#include "server/player.h"

/// What a row of `consume` costs the next time, when it was paid `before` times.
Gains price(ConsumeId id, Count before = 0);
/// The code of the refusal when a lord cannot pay a price so many times over, or 0. Worn equipment does not
/// count, nor does the piece that is being worked on.
int lacks(Player& player, const Gains& price, Count times = 1, Grid workedOn = {});
/// Takes the price from him, all of it or nothing. Answers as above.
int pay(Player& player, const Gains& price, Count times = 1, Grid workedOn = {});

/// What a row of `pointreward` or of `lottery` holds.
Gains reward(RewardId id, const char* table = "pointreward");
/// Rolls a list of `itemdrop`.
std::vector<ItemAmount> drop(engine::Dice& dice, std::int64_t list);

/// Puts things where they belong: coins into the purse, generals to the others, the rest into the bags. A
/// general whom the lord has already turns into souls.
void give(Player& player, const Gains& gains);
void give(Player& player, CoinId coin, Count count);
void give(Player& player, ItemId item, Count count);
