// Battles for developers, made of the tables alone. Scenes are named by their row of `scence`.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace fight {

class Trials {
public:
    /// The formation at level 1 at a point of the campaign; at the fifth of the first chapter unless both
    /// numbers can be those of one.
    bool InitTestFightData(int scene = 0, PointIndex point = {});
    /// Three generals against their like; without a point, at the contest's first five by turns.
    bool InitTestPKData(int scene = 0, PointIndex point = {});

private:
    Life life;
    int contests = 0; ///< without a point, so far
};

} // namespace fight
