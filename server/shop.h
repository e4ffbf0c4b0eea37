// Shops.
#pragma once

#include "server/player.h"

/// Tells whether the secret shop is in the city.
void tellSecretShop(Player& player);
