// What all kinds of training share. Most rules return the next step: its cost and what prevents it. Pages
// turn that into text, the built-in server into an error code. Whether the cost can be paid is checked
// separately: by the client in the caches, by the built-in server in its records.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "game/Rules/costs.h"

namespace generals {

enum class Obstacle {
    None,
    Top,   ///< the highest step has been reached
    Order, ///< another step has to come first
    Level,
    Cost,
};

struct Step {
    Obstacle obstacle = Obstacle::None; ///< never Cost; forLord() also checks the cost
    ConsumeId cost = {};
    Count done = 0; ///< how many times the step was done before; some costs rise with it

    /// The costs, each with the amount that the lord has.
    std::vector<ConsumeItemData> costs() const { return GetExpendData(cost, done); }
    /// The name of the first cost that the lord cannot pay, or "".
    std::string_view lacking() const;
    /// Returns `obstacle`. If that is None but the lord cannot pay, returns Cost.
    Obstacle forLord() const;
};

/// The attributes that levels and pills raise, in the order of `type` in the table `attribute`.
inline constexpr std::array<std::string_view, 4> tabAttrType{"生命", "攻击", "物防", "法防"};
using AttrGains = std::array<Count, tabAttrType.size()>;

} // namespace generals
