// The bar that shows the progress to the next VIP level, and the steps in which it rises after a purchase.
#pragma once

#include <string>
#include <vector>

#include "game/Base/ids.h"

namespace vip {

struct BarStep {
    int level = 0;
    bool top = false;        ///< whether the lord has the highest level, so that no next one is shown
    Count cur = 0, need = 0; ///< the label on the bar: "cur/need"
    Count missing = 0;       ///< experience still to be bought
    double fill = 0;         ///< how full the bar is, 0 to 1
    double seconds = 0;      ///< duration of the movement to `fill`
    bool fromEmpty = false;  ///< whether the bar starts this step at 0

    /// The price of `missing`: "20", "0.5".
    std::string yuan() const;
};

/// The bar of a lord with this VIP level and experience.
BarStep progressOf(int level, Count experience);
/// The steps in which the bar moves from the level `shown` to `level`: one per level, or a single one if both
/// levels are equal.
std::vector<BarStep> catchUp(int shown, int level, Count experience);

} // namespace vip
