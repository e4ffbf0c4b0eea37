// The bar that leads to the next VIP level: how it stands, and the steps in which it catches up with a
// purchase.
#pragma once

#include <string>
#include <vector>

#include "game/Base/ids.h"

namespace vip {

struct BarStep {
    int level = 0;
    bool top = false;        ///< no next level is named, and nothing to pay
    Count cur = 0, need = 0; ///< as they are written on the bar
    Count missing = 0;       ///< the experience that is still to be bought
    double fill = 0;         ///< 0 to 1
    double seconds = 0;      ///< that the bar takes to get there
    bool fromEmpty = false;

    /// What `missing` costs: "20", "0.5".
    std::string yuan() const;
};

/// For a lord of this VIP level and experience.
BarStep progressOf(int level, Count experience);
/// From the level that is shown to his: one step for each, or a single one when they are the same.
std::vector<BarStep> catchUp(int shown, int level, Count experience);

} // namespace vip
