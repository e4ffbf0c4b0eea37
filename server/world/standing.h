// A lord's rank in the contest.
#pragma once

#include "server/player.h"

struct Standing {
    static constexpr auto name = "standing";
    Count rank = 0;
    Count best = 0;
    Count pauseUntil = 0; ///< the lord cannot challenge anybody before this moment

    /// New lords start with a low rank.
    static Standing& of(Player& player) {
        auto& standing = player.stored<Standing>();
        if (standing.rank == 0) standing.rank = standing.best = 10500;
        return standing;
    }
};
template <>
inline constexpr auto wire<Standing> = fields<&Standing::rank, &Standing::best, &Standing::pauseUntil>;
