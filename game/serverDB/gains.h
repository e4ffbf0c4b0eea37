// Goods in lists: what a reward, a sale or a fight brings.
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

/// The lord received something that is to be shown to him, beside what the screen that asked does with it.
inline engine::Signal<const Gains&> goodsReceived;
