// Topping up.
#pragma once

#include "server/player.h"

/// Gives the lord a product of `charge`, and VIP experience for its price. Returns false if there is no such
/// row.
bool topUp(Player& player, int product);
/// Updates the seconds left of the lord's month cards.
void countCards(Player& player);
/// Adds VIP experience, and the levels and purchases that come with it.
void raiseVip(Player& player, Count experience);
