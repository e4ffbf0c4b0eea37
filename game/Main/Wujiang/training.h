// What all training has in common. The rules tell what stands in the way of the next step and what it costs;
// a page turns that into words, the server into a code. Each of them looks into a purse of its own.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "game/Rules/costs.h"

namespace generals {

enum class Obstacle {
    None,
    Top,   ///< nothing comes after this
    Order, ///< something else has to be done first
    Level,
    Cost,
};

struct Step {
    Obstacle obstacle = Obstacle::None; ///< never the cost
    ConsumeId cost = {};
    Count done = 0; ///< for costs that grow

    /// The cost beside what the lord has.
    std::vector<ConsumeItemData> costs() const { return GetExpendData(cost, done); }
    /// The name of the first of it that he is short of, or "".
    std::string_view lacking() const;
    /// What stands in his way, the cost last.
    Obstacle forLord() const;
};

/// What levels and pills raise, in the order of the types of `attribute`.
inline constexpr std::array<std::string_view, 4> tabAttrType{"生命", "攻击", "物防", "法防"};
using AttrGains = std::array<Count, tabAttrType.size()>;

} // namespace generals
