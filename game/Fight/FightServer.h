// Builds fight records, from what a server sent and from the tables. Whatever comes in is checked here: a
// fighter that the tables do not know leaves his place empty, and an unknown point gives no record at all.
#pragma once

#include <array>
#include <optional>

#include "game/Fight/record.h"
#include "game/serverDB/battle.h"
#include "game/serverDB/matrix.h"

namespace fight {

/// A point of the campaign or a floor of the tower: the server's line-up against the point's monsters.
std::optional<BattleData> InitServerFightData(const BattleBegin& begin,
                                              BattleKind kind = BattleKind::Campaign);
/// A battle that the server has decided.
std::optional<BattleData> InitServerPKData(const ServerBattle& decided,
                                           BattleKind kind = BattleKind::Contest);
/// The tutorial's battle: the formation at level 1 against the monsters' plain values.
std::optional<BattleData> InitCGFightData(PointId point, const std::array<MatrixFighter, 6>& formation);

/// Puts a general of level 1 into an empty slot of the player's; false when it is none.
bool CreatPlayData(BattleData& record, FightPos pos, GeneralId general);

/// For developers, without a server: the same as the tutorial's at a point of a scene,
std::optional<BattleData> InitTestFightData(SceneId scene, PointIndex point,
                                            const std::array<MatrixFighter, 6>& formation);
/// and three generals and a guardian against their like.
std::optional<BattleData> InitTestPKData(SceneId scene, PointIndex point);

/// A general as his row makes him at a level, untrained and unarmed.
Fighter generalAt(GeneralId general, int level);

} // namespace fight
