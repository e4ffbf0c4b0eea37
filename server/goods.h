// Prices, rewards and drops, as the design tables tell them.
#pragma once

#include "game/serverDB/gains.h"
#include "server/player.h"

/// What a row of `consume` costs the next time, when it was paid `before` times.
Gains price(ConsumeId id, Count before = 0);
/// Takes a price from the lord, so many times over: all of it or nothing. Worn equipment is never taken, nor the piece
/// that is being worked on. Answers 0, or the code of the refusal.
int pay(Player& player, const Gains& price, Count times = 1, Grid workedOn = {});

/// What a row of `pointreward` or of `lottery` holds.
Gains reward(RewardId id, const char* table = "pointreward");
/// Rolls a list of `itemdrop`.
std::vector<ItemAmount> drop(engine::Dice& dice, std::int64_t list);

/// Puts things where they belong: coins into the purse, generals to the others, the rest into the bags. A general whom
/// the lord has already turns into souls.
void give(Player& player, const Gains& gains);
void give(Player& player, CoinId coin, Count count);
void give(Player& player, ItemId item, Count count);
