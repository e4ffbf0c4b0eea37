// The functions that start a battle. Each takes the server's data and opens the battle's scene over the
// running one, behind a loading screen. The battle itself reports and shows its result.
//
//     Packet_BattleBegin.ask(life, {scene, point}, [this](const BattleBegin& begin) {
//         fight::EnterBaseScene(life, begin, [this](const fight::BattleReport& end) { showStars(end.stars);
//         });
//     });
//
// All return false if another battle is running, or if the data is invalid. In the second case the player
// sees a message.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"
#include "game/Base/life.h"
#include "game/Fight/record.h"
#include "game/serverDB/battle.h"

namespace fight {

/// How a battle ended.
struct BattleReport {
    Origin origin;
    /// None if there is no result: the player gave up, a story ended the battle, or the server did not
    /// accept the result.
    FightResult result = FightResult::None;
    int stars = -1; ///< 0 to 3 after a victory, otherwise -1
};
/// Called when the scene that started the battle runs again, if the `opener` of the battle still exists. So
/// pass the Life of a screen that stays open, not of a dialog that closes.
using Back = std::function<void(const BattleReport&)>;

/// Starts a battle at a point of the campaign or on a floor of the tower.
bool EnterBaseScene(Life& opener, const BattleBegin& begin, Back back = {});

/// Shows a battle that the server has already decided. Contest and Replay end with a result screen, CityWar
/// does not.
bool EnterBaseScene(Life& opener, const ServerBattle& decided, BattleKind kind, Back back = {});

/// Creates the result screen of a duel, which has to call `leave` when it is closed.
using DuelResult = std::function<std::unique_ptr<engine::Node>(std::function<void()> leave)>;
/// Shows a duel of the war, which the server has already decided.
bool EnterBaseScene(Life& opener, const ServerBattle& decided, DuelResult result, Back back = {});

/// Starts a battle from any record that FightServer.h builds, such as the tutorial's: InitCGFightData(point,
/// getMatrixForFight()).
bool EnterBaseScene(Life& opener, std::optional<BattleData> record, Back back = {}, DuelResult result = {});

} // namespace fight
