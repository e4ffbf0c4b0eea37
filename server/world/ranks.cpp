// The even slots of a line-up form one row, the odd slots another. Within a row, the fighters' reaches differ
// by at least `rankDepth`; between the two rows, half of that is enough.
#include "server/world/ranks.h"

#include <cmath>
#include <utility>

#include "game/Fight/definitions.h"

static constexpr int rankDepth = 90;

void formRanks(LineUp& side) {
    for (std::size_t slot = 1; slot < fight::MaxTeamPlayCount; ++slot) {
        Fighter& one = side[slot];
        for (bool moved = bool(one.ItemID); std::exchange(moved, false);)
            for (std::size_t before = 0; before < slot; ++before) {
                double room = before % 2 == slot % 2 ? rankDepth : rankDepth / 2;
                if (!side[before].ItemID || std::abs(one.HitDis - side[before].HitDis) >= room) continue;
                one.HitDis = side[before].HitDis + room;
                moved = true;
            }
    }
}
