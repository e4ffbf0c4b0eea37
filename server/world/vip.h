// Topping up, month cards and VIP levels.
#pragma once

#include "server/player.h"

/// Gives the lord a product of `charge`, and VIP experience for its price. Returns false if there is no such
/// row.
bool topUp(Player& player, int product);
/// Updates the seconds left of the lord's month cards.
void countCards(Player& player);
/// Adds VIP experience, raises the VIP level accordingly, and adds the purchases that the new level allows.
void raiseVip(Player& player, Count experience);
