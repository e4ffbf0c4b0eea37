// Amounts of coins and items, as gained by rewards, sales and battles.
#pragma once

#include <vector>

#include "engine/signal.h"
#include "game/Base/ids.h"
#include "game/Base/wire.h"

template <class Kind>
struct Amount {
    Kind id;
    Count count = 0;
    bool operator==(const Amount&) const = default;
};
template <class Kind>
inline constexpr auto wire<Amount<Kind>> = fields<&Amount<Kind>::id, &Amount<Kind>::count>;

using CoinAmount = Amount<CoinId>;
using ItemAmount = Amount<ItemId>;

struct Gains {
    std::vector<CoinAmount> coins;
    std::vector<ItemAmount> items;
};
template <>
inline constexpr auto wire<Gains> = fields<&Gains::coins, &Gains::items>;

/// Published when a popup should show goods that the lord has received.
inline engine::Signal<const Gains&> goodsReceived;
