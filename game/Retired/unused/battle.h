// Test battles that no button starts, and story steps that no story contains.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"
#include "game/Scene/scene_logic.h"

namespace fight {

/// Test battles, created without a server. `scene` is the id of a row of `scence`.
class Trials {
public:
    /// The lord's formation, at level 1, fights at a point of the campaign. If `scene` is missing or `point`
    /// is not from 1 to 15, the fifth point of the first chapter is used.
    bool InitTestFightData(int scene = 0, PointIndex point = {});
    /// Three generals fight against the same three. If `scene` or `point` is missing, uses the contest's
    /// points 1 to 5 in turn, one per call. At present only point 1 exists; for the others, no battle starts.
    bool InitTestPKData(int scene = 0, PointIndex point = {});

private:
    Life life;
    int contests = 0; ///< number of calls of InitTestPKData() without `scene` or `point`
};

} // namespace fight

namespace story {

/// Makes all living fighters of a side stop and stand still.
Step StopTeamPlay(int side);
/// Shows a general or monster who takes no part in the battle. He appears in a light at the position `where`.
Step CreatPlayerEffectEnter_NotFight(fight::FightPos where, std::int64_t who, Light light, bool mirrored);

} // namespace story
