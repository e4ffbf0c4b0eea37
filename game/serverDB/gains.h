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
inline constexpr auto wire<Amount<Kind>> = std::tuple{&Amount<Kind>::id, &Amount<Kind>::count};

using CoinAmount = Amount<CoinId>;
using ItemAmount = Amount<ItemId>;

struct Gains {
    std::vector<CoinAmount> coins;
    std::vector<ItemAmount> items;
};
template <>
inline constexpr auto wire<Gains> = std::tuple{&Gains::coins, &Gains::items};

/// Published when the lord receives goods that a popup should show, whatever the current screen does.
inline engine::Signal<const Gains&> goodsReceived;
