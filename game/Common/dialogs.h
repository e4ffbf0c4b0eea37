// A popup that several features share. It closes when the life of its opener ends.
#pragma once

#include <functional>

#include "game/Base/ids.h"
#include "game/Base/life.h"

/// What createPiLiangLayer() asks about.
struct Batch {
    enum Kind { Buy, Use, Sell } kind = Use;
    ItemId item;
    Count owned = 0, most = 1; ///< `most`: the largest number that the player may choose

    struct Price {
        Count total = 0;
        CoinId coin;
    };
    std::function<Price(Count count)> price; ///< shown with the chosen number; null: no price is shown
};
/// Asks how many to buy, use or sell. The caller has to check whether the lord can pay.
void createPiLiangLayer(Life& opener, Batch batch, std::function<void(Count count)> chosen);
