// What the servers say about a battle: of a campaign battle, who marches and what the enemies will drop; of
// one between lords, both sides and how it ends.
#pragma once

#include <vector>

#include "game/serverDB/fighter.h"
#include "game/serverDB/gains.h"

/// Positions 1 to 5, then the guardian. An empty place has no `ItemID`.
using LineUp = std::array<Fighter, 6>;

/// A battle that the client fights and decides.
struct BattleBegin {
    SceneId scene;
    PointIndex point;
    Count battle = 0;
    std::vector<std::vector<ItemAmount>> drops; ///< of each enemy position, from the first of wave 1
    LineUp team;
};
template <>
inline constexpr auto wire<BattleBegin> = std::tuple{
    &BattleBegin::scene, &BattleBegin::point, &BattleBegin::battle, &BattleBegin::drops, &BattleBegin::team};

/// A battle that the server has decided; the client shows it with the server's dice.
struct ServerBattle {
    SceneId scene;
    PointIndex point;
    Count battle = 0;
    LineUp team, enemies;
    int result = -1; ///< 1 won, 0 lost; anything else leaves it to the fight
    /// 1 to 100, of positions 1 to 10 and then the guardians; for one below 0 the client throws its own.
    std::vector<std::vector<int>> rolls;
    RewardId reward;

    bool won() const { return result == 1; }
};
template <>
inline constexpr auto wire<ServerBattle> = std::tuple{
    &ServerBattle::scene, &ServerBattle::point,   &ServerBattle::battle,
    &ServerBattle::team,  &ServerBattle::enemies, std::tuple{&ServerBattle::result, &ServerBattle::rolls},
    &ServerBattle::reward};
