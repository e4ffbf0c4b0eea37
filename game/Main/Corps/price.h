// What the legion's buildings charge is always one thing, so their screens write a price as a small picture
// beside a number: layout/CorpsPrice.
#pragma once

#include "game/Common/view.h"

namespace legion {

struct Price {
    CoinId coin; ///< none: an item
    ItemId item;
    Count count = 0;

    std::string_view name() const;
    /// How much of it the lord has.
    Count held() const;
};
/// The first cost of a row of `consume`; no silver at all where there is none.
Price priceFor(ConsumeId consume);

/// On the price tag that hangs on a place.
void showPrice(View place, const Price& price);

} // namespace legion
