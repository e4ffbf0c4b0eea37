// The server stores the moment at which the next point of stamina or endurance began to recover, and later
// adds all points that have become due since then.
#include "server/world/rest.h"

#include <algorithm>

namespace {

struct Rest {
    static constexpr auto name = "rest";
    Count tiliSince = 0, nailiSince = 0;
};

void refill(Count& points, Count cap, Count& since, Count now) {
    if (since == 0 || since > now) since = now;
    Count due = (now - since) / restForAPoint;
    if (points < cap) points = std::min(cap, points + due);
    // Time at the cap does not count towards the next point.
    since = points < cap ? since + due * restForAPoint : now;
}

} // namespace

template <>
inline constexpr auto wire<Rest> = fields<&Rest::tiliSince, &Rest::nailiSince>;

void recover(Player& player) {
    Rest& rest = player.stored<Rest>();
    refill(player.main.tili, player.main.max_tili, rest.tiliSince, player.clock.now());
    refill(player.main.naili, player.main.max_naili, rest.nailiSince, player.clock.now());
}
