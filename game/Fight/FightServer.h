// Builds battle records from server messages and tables, and checks all values. The slot of an unknown
// fighter stays empty. If the point of the campaign is unknown, the functions return nullopt.
#pragma once

#include <array>
#include <optional>

#include "game/Fight/record.h"
#include "game/serverDB/battle.h"
#include "game/serverDB/matrix.h"

namespace fight {

/// A battle at a point of the campaign or on a floor of the tower: the player's team, as sent by the server,
/// against the monsters in the tables.
std::optional<BattleData> InitServerFightData(const BattleBegin& begin,
                                              BattleKind kind = BattleKind::Campaign);
/// A battle whose result the server has already decided. Returns nullopt if the point is unknown or if values
/// of a fighter are missing.
std::optional<BattleData> InitServerPKData(const ServerBattle& decided,
                                           BattleKind kind = BattleKind::Contest);
/// The tutorial's battle: the formation at level 1, against monsters without their talents' multipliers.
std::optional<BattleData> InitCGFightData(PointId point, const std::array<MatrixFighter, 6>& formation);

/// Puts a level 1 general into an empty slot of the player's side. Returns false if that is not possible.
bool CreatPlayData(BattleData& record, FightPos pos, GeneralId general);

/// For developers, without a server: a battle like the tutorial's, at any point of the campaign.
std::optional<BattleData> InitTestFightData(SceneId scene, PointIndex point,
                                            const std::array<MatrixFighter, 6>& formation);
/// For developers, without a server: three generals and a guardian on each side.
std::optional<BattleData> InitTestPKData(SceneId scene, PointIndex point);

/// A general at `level` who has only the values of his table row: no training and no equipment.
Fighter generalAt(GeneralId general, int level);

} // namespace fight
