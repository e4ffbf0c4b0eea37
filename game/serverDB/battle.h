// What the servers send about a battle: for the campaign, the lord's team and the enemies' drops; for a
// battle between lords, both teams and the result.
#pragma once

#include <vector>

#include "game/serverDB/fighter.h"
#include "game/serverDB/gains.h"

/// Positions 1 to 5, then the guardian. `ItemID` is 0 in an empty position.
using LineUp = std::array<Fighter, 6>;

/// A battle whose result is decided on the client.
struct BattleBegin {
    SceneId scene;
    PointIndex point;
    Count battle = 0;
    /// What the enemies drop: one list for each enemy position of wave 1, then of wave 2, and so on.
    std::vector<std::vector<ItemAmount>> drops;
    LineUp team;
};
template <>
inline constexpr auto wire<BattleBegin> =
    fields<&BattleBegin::scene, &BattleBegin::point, &BattleBegin::battle, &BattleBegin::drops,
           &BattleBegin::team>;

/// A battle that the server has already decided. The client replays it with the server's dice rolls.
struct ServerBattle {
    SceneId scene;
    PointIndex point;
    Count battle = 0;
    LineUp team, enemies;
    int result = -1; ///< 1 won, 0 lost; otherwise the replay decides
    /// Dice rolls from 1 to 100: one list for each of the positions 1 to 10, then one for each guardian.
    /// If an entry is negative, the client rolls the dice itself.
    std::vector<std::vector<int>> rolls;
    RewardId reward;

    bool won() const { return result == 1; }
};
template <>
inline constexpr auto wire<ServerBattle> =
    fields<&ServerBattle::scene, &ServerBattle::point, &ServerBattle::battle, &ServerBattle::team,
           &ServerBattle::enemies, fields<&ServerBattle::result, &ServerBattle::rolls>,
           &ServerBattle::reward>;
