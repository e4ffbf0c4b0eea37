// Popups that several features share. Each closes when the life of its opener ends.
#pragma once

#include <functional>

#include "game/Base/ids.h"
#include "game/Base/life.h"

/// What the player is asked to choose a number for.
struct Batch {
    enum Kind { Buy, Use, Sell } kind = Use;
    ItemId item;
    Count owned = 0, most = 1; ///< the largest number that he may choose

    struct Price {
        Count total = 0;
        CoinId coin;
    };
    std::function<Price(Count count)> price; ///< for purchases
};
/// Asks how many to buy, use or sell. Whether the lord can pay is for the caller to see.
void createPiLiangLayer(Life& opener, Batch batch, std::function<void(Count count)> chosen);
