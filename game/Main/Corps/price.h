// Prices in the legion's buildings are always a single currency or item, shown as a small picture with a
// number (layout CorpsPrice).
#pragma once

#include "game/Common/view.h"

namespace legion {

struct Price {
    CoinId coin; ///< empty: the price is an item
    ItemId item;
    Count count = 0;

    std::string_view name() const;
    /// How much of the currency or item the lord has.
    Count held() const;
};
/// The first cost in a row of `consume`; 0 silver if there is none.
Price priceFor(ConsumeId consume);

/// Shows a price on a node with the layout CorpsPrice.
void showPrice(View place, const Price& price);

} // namespace legion
