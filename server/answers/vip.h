// Topping up.
#pragma once

#include "server/player.h"

/// Gives the lord what a row of `charge` promises, and the VIP experience for its price. False for no such
/// row.
bool topUp(Player& player, int product);
/// Tells how long his month cards still run.
void countCards(Player& player);
/// Adds VIP experience, with the levels and purchases that it brings.
void raiseVip(Player& player, Count experience);
