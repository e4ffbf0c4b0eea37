// Battles for developers that no button starts, and steps that no story takes.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"
#include "game/Scene/scene_logic.h"

namespace fight {

/// They are made of the tables alone. Scenes are named by their row of `scence`.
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

namespace story {

/// They leave off whatever they do, and stand.
Step StopTeamPlay(int side);
/// A general or monster appears in a light at the place of a position.
Step CreatPlayerEffectEnter_NotFight(fight::FightPos where, std::int64_t who, Light light, bool mirrored);

} // namespace story
